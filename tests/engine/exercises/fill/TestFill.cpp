/*
 * Checks gap-filling exercises: how a typed text is compared with its solutions, and how gaps
 * behave when they are clicked, typed into, checked, solved, restored, dragged and reset. The
 * fixture shows content on a stage, places the gaps that have no box of their own, sends clicks
 * and keys, and reads back what the gaps show as one short string. Content has to be opened first,
 * since typing looks a gap up by its id and clicks it. The comparison of answers and the outline
 * around boxes are tested directly, without a stage.
 */
#include "engine/exercises/activity/ActivityTest.h"
#include "engine/exercises/fill/FillActivity.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/StageScene.h"

#include <QCoreApplication>
#include <QInputMethodEvent>

using namespace engine;
using runtime::Value;

namespace {

// The solution may list alternatives parted by "|": "lave|roche" accepts either word, and the
// first is the one that showSolutions() puts into the gap.
FillObject gap(const QString& id, const QString& solution, FillOptions options = {})
{
    // The inner braces fill the base part of the object, which holds the id.
    FillObject gap{ { .id = id } };
    gap.solution = solution.split('|');
    gap.options = std::move(options);
    return gap;
}

class Fill : public ActivityTest<FillActivity> {
protected:
    // Gaps without fields stand in running text and get their place here: x = 10 and y = 60, 110,
    // 160, as large as their room(). A gap with fields takes no step, so after a boxed "a" the gap
    // "b" stands at 60. Ids other than a, b and c are not placed.
    void open(FillContent content)
    {
        show(std::move(content));
        double y = 10;
        for (const auto* id : { "a", "b", "c" }) {
            if (auto* display = activity->display(id); display && display->item().fields.empty())
                display->placeInText({ { 10, y += 50 }, display->room() });
        }
        stage->update();
    }
    void type(const QString& id, const QString& text)
    {
        // The click gives the gap the focus, and the keys then go there. The id must belong to the
        // open content, as the display is dereferenced at once.
        stage->click(*activity->display(id));
        stage->type(text);
        stage->update();
    }
    // What the gaps show, with their marks.
    QString look() const
    {
        // Gaps are joined by a space in the order a, b, c, so three empty ones give two spaces. A
        // slash tells that there is feedback; marks can also follow without one, as in
        // "deuxlignes!" for a gap that is locked but was not checked.
        QStringList look;
        for (const auto* id : { "a", "b", "c" }) {
            if (const auto* display = activity->display(id))
                look << display->text() + (display->feedback() == Feedback::None ? "" : "/")
                        + marks(*display);
        }
        return look.join(' ');
    }
};

} // namespace

TEST(FillAnswers, AreComparedAsTheOptionsSay)
{
    // By default spaces and punctuation are lenient while case counts. Characters taken off the
    // punctuation list count as part of the answer again: with hyphens, "arc-en-ciel" no longer
    // equals "arc en ciel".
    FillOptions anyCase, strict, hyphens, brackets;
    anyCase.caseSensitive = false;
    strict.spaceSensitive = strict.punctuationSensitive = true;
    hyphens.removeCharsFromPunctuationList = "-";
    brackets.removeCharsFromPunctuationList = "[]";
    struct Case {
        const char *typed, *solution;
        FillOptions options;
        bool isRight;
    };
    // Typographic variants are equal even under strict: a no-break space is a space, and a soft
    // hyphen counts for nothing. Punctuation is lenient with two exceptions. A minus before a
    // number is a sign, so "5" is not "-5", though "14-18" equals "14 - 18" and "(-5)" equals
    // "-5". A solution made of punctuation alone must be typed, so neither an empty answer nor "-"
    // passes for "+". An apostrophe can stand for the accent of a capital: "E'" equals "È", while
    // "e'" is not "è" even when case is ignored.
    const Case cases[] = {
        { "l’été", "l'été", {}, true },
        { "l'été", "l’été", {}, true },
        { " deux  mots ", "deux mots", {}, true },
        { "deux\u00A0mots", "deux mots", {}, true },
        { "deux mots", "deux\u00A0mots", strict, true },
        { "10 000", "10\u2009000", strict, true },
        { "photosynthèse", "photo\u00ADsynthèse", strict, true },
        { "deux  mots", "deux mots", strict, false },
        { "un, deux", "un deux", {}, true },
        { "un, deux", "un deux", strict, false },
        { "Lave", "lave", {}, false },
        { "Lave", "lave", anyCase, true },
        { "E'", "È", {}, true },
        { "e'", "è", anyCase, false },
        { "arc-en-ciel", "arc en ciel", {}, true },
        { "arc-en-ciel", "arc en ciel", hyphens, false },
        { "", "", {}, true },
        { "", "lave", {}, false },
        { "", "+", {}, false },
        { "-", "+", {}, false },
        { " + ", "+", {}, true },
        { ".", ",", {}, false },
        { "-5", "\u22125", {}, true },
        { "5", "-5", {}, false },
        { "-5", "5", {}, false },
        { "- 3,5 °C", "–3.5 °C", {}, true },
        { "3,5 °C", "–3.5 °C", {}, false },
        { "14-18", "14 - 18", {}, true },
        { "-5", "(-5)", {}, true },
        { "( - 5 )", "\u22125", {}, true },
        { "(5)", "(-5)", {}, false },
        { "(-5)", "5", {}, false },
        { "]5 ; 8[", "]-5 ; 8[", {}, false },
        { "[-5 ; 8[", "]-5 ; 8[", brackets, false },
        { "-5", "« -5 »", hyphens, true },
        { "-5", "« -5 »", {}, true },
    };
    // The wanted solution comes second, behind one that does not fit, so a comparison that stopped
    // at the first alternative would fail.
    for (const auto& [typed, solution, options, isRight] : cases)
        EXPECT_EQ(isAnswer(typed, { "autre chose", solution }, options), isRight)
            << typed << " = " << solution;
}

TEST_F(Fill, ShowsWhatWasRight)
{
    // The proposed gap "c" accepts "x", but its answer "y" is marked P and not W: a proposed gap
    // is not judged as wrong.
    open({ .items = { gap("a", "magma"), gap("b", "lave|roche"), gap("c", "x", { { .proposed = true } }) } });
    type("a", "magma");
    type("b", "eau");
    type("c", "y");
    check();
    EXPECT_EQ(look(), "magma/C! eau/W y/P");
    // The right gap keeps its text and its C. The other two show their first solution, so "b"
    // becomes "lave" and not "roche". showAnswers() must then bring back "eau" and "y", which
    // means that solutions may not overwrite what was typed.
    activity->showSolutions();
    EXPECT_EQ(look(), "magma/C! lave/S! x/S!");
    activity->showAnswers();
    EXPECT_EQ(look(), "magma/C! eau/W! y/P!");
    EXPECT_TRUE(activity->isAnswered());
    activity->reset();
    EXPECT_EQ(look(), "  ");
    EXPECT_FALSE(activity->isAnswered());
}

TEST_F(Fill, LetsGapsShareTheirSolutions)
{
    // Linked gaps share one pool of solutions, and a solution can be used up once. "a" takes
    // "deux" although its own is "un"; the second "deux" in "b" then finds nothing left and is
    // wrong.
    const FillContent content{ .items = { gap("a", "un"), gap("b", "deux"), gap("c", "trois") },
        .linkedItems = { { "a", "b", "c" } } };
    open(content);
    type("a", "deux");
    type("b", "deux");
    check();
    EXPECT_EQ(look(), "deux/C! deux/W /W");

    // Found again, the right one keeps its solution.
    const auto saved = activity->records();
    open(content);
    EXPECT_TRUE(activity->restore(saved));
    check(false);
    EXPECT_EQ(look(), "deux/C! deux/W /W");
    activity->setCheckClicked(true);
    // "deux" stays with "a", so the unused "un" and "trois" go to "b" and "c" in their order.
    // Handing out the gaps' own solutions would show "deux" twice.
    activity->showSolutions();
    EXPECT_EQ(look(), "deux/C! un/S! trois/S!");
}

TEST_F(Fill, NeverChangesAnAnswerByShowingIt)
{
    FillOptions digits;
    digits.validChars = "0123456789";
    auto small = gap("a", "1", digits);
    small.fields = { { { 20, 20, 60, 24 } } };
    open({ .items = { small, gap("b", "x") } });
    // This breaks the rules for typing in both gaps: it has no digit for "a" and is too long for
    // either. Restoring must take it as it is, because typing limits apply to new keys and not to
    // saved answers.
    const QString long_ = "plusieurs mots qui ne tiennent pas dans une si petite case, ni dans deux";
    const auto record = [&](const char* id) {
        return Value::object({ { "id", id }, { "userText", long_ } });
    };
    activity->restore(Value::list({ record("a"), record("b") }));
    stage->update();
    // Clicking "a" and then "b" moves the focus into a gap and out again, when an editor could
    // write its shortened text back into the record.
    stage->click(*activity->display("a"));
    stage->click(*activity->display("b"));
    stage->update();
    for (const auto& saved : activity->records().items())
        EXPECT_EQ(saved["userText"].toText(), long_);
}

TEST_F(Fill, TakesOnlyWhatFits)
{
    FillOptions options;
    options.validChars = "0123456789";
    options.maxChars = 3;
    auto boxed = gap("a", "1", options);
    boxed.fields = { { { 20, 20, 100, 30 } } };
    open({ .items = { boxed, gap("b", "ab") } });
    type("a", "1");
    // "x" is refused by validChars, "2" and "3" are taken, and "4" is refused because maxChars is
    // 3, which leaves "123".
    for (const auto* more : { "x", "2", "3", "4" })
        stage->type(more);
    EXPECT_EQ(activity->display("a")->item().userText, "123");
    type("b", "mmmmmmmmmmmmmmmmmmmmmmmmm");
    const auto typed = activity->display("b")->item().userText;
    // "b" has no maxChars, so its width sets the limit. It must take more letters than its
    // two-letter solution, or its size would give the length away, yet stay within a line.
    EXPECT_GT(typed.size(), 2);
    EXPECT_LT(typed.size(), 8); // one line
}

TEST_F(Fill, HasRoomForWhatIsRight)
{
    // The boxes are narrow or low for their solutions: one word in 70 and in 50, a phrase over two
    // lines with and without an explicit line count, and a gap that runs on from the end of one
    // line into the next.
    const struct {
        std::vector<FillField> fields;
        const char* solution;
    } cases[] = {
        { { { { 20, 20, 70, 24 } } }, "photosynthèse" },
        { { { { 20, 20, 50, 24 } } }, "photosynthèse" },
        { { { { 20, 20, 120, 50 } } }, "la croûte terrestre et le manteau" },
        { { { { 20, 20, 120, 50 }, 2 } }, "la croûte terrestre et le manteau" },
        { { { { 60, 20, 80, 24 } }, { { 20, 44, 120, 24 } } }, "la croûte terrestre" },
    };
    for (const auto& [fields, solution] : cases) {
        auto boxed = gap("a", solution);
        boxed.fields = fields;
        open({ .items = { boxed } });
        // A gap of several boxes is clicked in the first one, as the middle of the whole shape
        // need not lie in a box.
        stage->click(fields.front().box.center());
        stage->type(solution);
        check();
        EXPECT_EQ(look(), QString(solution) + "/C!") << fields.front().box.width();
    }
}

TEST_F(Fill, TakesSignsFromAKeypad)
{
    open({ .items = { gap("a", "été"), gap("b", "x") } });
    // No gap has the focus yet, so this sign must vanish. If it were kept for later, "a" would
    // read "été" below.
    activity->insertText("é");
    type("a", "t");
    activity->insertText("é");
    EXPECT_EQ(activity->display("a")->item().userText, "té");
    // Without a focused gap the next sign has nowhere to go, and "té" stays as it is.
    activity->cleanFocusedDisplay();
    activity->insertText("é");
    EXPECT_EQ(look(), "té ");
}

TEST_F(Fill, LeadsFromGapToGapByTab)
{
    open({ .items = { gap("a", "un"), gap("b", "deux"), gap("c", "trois") } });
    // "b" is right after the check and therefore locked. Tab leads from "a" past it to "c", which
    // gets "y", and from the last gap round to the first, where "z" is added to "x".
    type("b", "deux");
    check();
    type("a", "x");
    stage->keyDown(Qt::Key_Tab);
    stage->type("y");
    stage->keyDown(Qt::Key_Tab);
    stage->type("z");
    EXPECT_EQ(look(), "xz/W deux/C! y/W");
}

TEST_F(Fill, LeavesWhatLiesBesideItsBoxesToOthers)
{
    auto lines = gap("a", "x"), beside = gap("b", "x");
    // The rectangle around both lines of "a" runs from 20 to 500 across and 20 to 80 down, and so
    // covers the box of "b". Clicks must be tested against the single boxes, or "a" would take
    // those meant for "b".
    lines.fields = { { { 200, 20, 300, 30 } }, { { 20, 50, 480, 30 } } };
    beside.fields = { { { 20, 20, 100, 30 } } };
    open({ .items = { beside, lines } });
    type("b", "un");
    type("a", "deux");
    EXPECT_EQ(look(), "deux un");
}

TEST_F(Fill, CanBeReadAndMovedWhenItIsLocked)
{
    auto boxed = gap("a", "x", { .draggable = true });
    boxed.fields = { { { 100, 100, 200, 100 } } };
    open({ .items = { boxed } });
    const auto& box = *activity->display("a");
    const auto drag = [&] {
        // The point 5 from the left edge lies in the margin beside the text. It is worked out anew
        // for every drag, since the box has moved in between.
        const auto margin = box.toStage({ 5, 50 });
        stage->drag(margin, margin + QPointF(40, 0));
    };
    type("a", "deux\nlignes"); // one fits between the margins
    EXPECT_EQ(look(), "deuxlignes");
    drag();
    // Locking stops the keys but not the dragging: the box goes from 100 to 140 before and to 180
    // after it. reset() undoes both, the place and the lock.
    activity->disable();
    stage->type("x");
    type("a", "x");
    drag();
    EXPECT_EQ(look(), "deuxlignes!");
    EXPECT_EQ(box.x(), 180);
    activity->reset();
    EXPECT_EQ(box.x(), 100);
    type("a", "x");
    EXPECT_EQ(look(), "x");
}

TEST(GapOutline, FollowsTheLinesOfAText)
{
    struct Case {
        std::vector<QRectF> boxes;
        QPointF inside, outside;
    };
    // A small space between two lines belongs to the outline, so (50, 22) is inside although no
    // box holds it. The indent before the first line and the rest after a short last line stay
    // outside. Boxes that share no stretch across, like 100 to 160 above 0 to 60, are not bridged.
    const Case cases[] = {
        { { { 0, 0, 100, 20 } }, { 50, 10 }, { 50, 25 } },
        { { { 0, 0, 100, 20 }, { 0, 24, 100, 20 } }, { 50, 22 }, { 50, 50 } }, // one block
        { { { 50, 0, 100, 20 }, { 0, 20, 150, 20 }, { 0, 40, 60, 20 } }, { 20, 30 }, { 100, 50 } },
        { { { 50, 0, 100, 20 }, { 0, 20, 150, 20 }, { 0, 40, 60, 20 } }, { 100, 10 }, { 20, 10 } },
        { { { 100, 0, 60, 20 }, { 0, 20, 60, 20 } }, { 30, 30 }, { 80, 20 } }, // apart
    };
    for (const auto& [boxes, inside, outside] : cases) {
        const auto outline = outlineOf(boxes, 4);
        EXPECT_TRUE(outline.fill.contains(inside)) << boxes.size();
        EXPECT_FALSE(outline.fill.contains(outside)) << boxes.size();
    }
}

TEST_F(Fill, IsTypedInALargerFieldOnTablets)
{
    // The platform is replaced for the whole process. The last line of the test puts the default
    // back, or later tests would run as on a tablet.
    runtime::PlatformInfo::replace(runtime::PlatformInfo{ .system = runtime::System::Android });
    open({ .items = { gap("a", "été"), gap("b", "x") } });
    type("a", "été");
    // The larger field is the last child of the content; the cast to a reference throws if
    // something else stands there.
    const auto& box = dynamic_cast<EditingBox&>(*stage->content().children().back());
    EXPECT_TRUE(box.isVisible());
    EXPECT_GT(box.height(), activity->display("a")->height());
    EXPECT_EQ(activity->records().at(0)["userText"], "été"); // while it is still open
    check();
    EXPECT_EQ(look(), "été/C! /W");
    stage->resizeTo(500, 900);
    stage->update();
    EXPECT_FALSE(box.isVisible());

    // No more comes into it than into the gap.
    FillOptions options;
    options.maxChars = 3;
    auto boxed = gap("c", "x", options);
    boxed.fields = { { { 20, 200, 100, 30 } } };
    open({ .items = { gap("a", "x"), boxed } });
    type("a", "beaucoup de lettres");
    // The field is looked up again because open() has shown new content.
    auto& field = dynamic_cast<EditingBox&>(*stage->content().children().back());
    EXPECT_EQ(field.text(), activity->display("a")->text());
    EXPECT_LT(field.text().size(), 10);
    type("c", "lave");
    EXPECT_EQ(field.text(), "lav");
    // With everything selected the new letters replace the old ones, so three more fit although
    // maxChars is already reached.
    field.selectAll();
    stage->type("eau");
    EXPECT_EQ(activity->records().at(1)["userText"], "eau");

    // As tablets write a word: it grows until it is confirmed.
    const auto compose = [&](const char* id, const QString& word) {
        stage->click(*activity->display(id));
        field.selectAll();
        for (int letters = 1; letters <= word.size(); ++letters) {
            // The growing word is sent as preedit text, which is not yet part of the answer; the
            // commit afterwards replaces it. Limits have to hold along this way too, as no single
            // key is pressed.
            QInputMethodEvent grows(word.first(letters), {});
            QCoreApplication::sendEvent(&stage->scene(), &grows);
        }
        QInputMethodEvent confirmed;
        confirmed.setCommitString(word);
        QCoreApplication::sendEvent(&stage->scene(), &confirmed);
        EXPECT_EQ(field.text(), activity->display(id)->text());
        return field.text().toStdString();
    };
    EXPECT_EQ(compose("c", "mer"), "mer");
    EXPECT_EQ(compose("c", "mers"), "mer");
    EXPECT_EQ(compose("a", "ilMMM"), "ilM") << "what comes first is narrow enough to fit again";
    runtime::PlatformInfo::replace({});
}
