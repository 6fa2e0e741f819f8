/*
 * Clicks on the options of a question and compares the state of all four with one line of text.
 * tap() presses options by their letters, and look() gives x or - for each, followed by its marks:
 * xW! is a ticked option marked W that can't be changed any more.
 */
#include "engine/exercises/activity/ActivityTest.h"
#include "engine/exercises/choice/QcmActivity.h"

#include <QPainter>

using namespace engine;

namespace {

// Four options, of which the first and the third are right.
class Choice : public ActivityTest<QcmActivity> {
protected:
    // The letter of the id gives both key and place: a and c are right, and the options start 100
    // pixels apart, from 0 for a to 300 for d.
    void open(bool multiple = false, ItemOptions options = {})
    {
        QcmGroup group{ "g", multiple };
        for (const auto* id : { "a", "b", "c", "d" }) {
            QcmObject option{ { .id = id } };
            option.solution = *id == 'a' || *id == 'c';
            option.options = options;
            option.styleOptions.x = 100 * (*id - 'a');
            group.fields.push_back(option);
        }
        show(QcmContent{ .items = { group } });
    }
    void tap(const char* ids)
    {
        for (; *ids; ++ids)
            stage->click(*activity->display(QChar(*ids)));
        stage->update();
    }
    // For each option "x" when it is ticked or "-", with its marks.
    QString look() const
    {
        QStringList look;
        for (const auto* id : { "a", "b", "c", "d" }) {
            const auto* option = activity->display(id);
            look << (option->isSelected() ? "x" : "-") + marks(*option);
        }
        return look.join(' ');
    }
};

} // namespace

TEST_F(Choice, TicksOneOrSeveral)
{
    open();
    tap("ab");
    EXPECT_EQ(look(), "- x - -");
    // A second tap clears the tick, even where only one option can be chosen.
    tap("b");
    EXPECT_EQ(look(), "- - - -");
    open(true);
    tap("ab");
    EXPECT_EQ(look(), "x x - -");
}

TEST_F(Choice, ShowsWhatWasRight)
{
    struct Case {
        bool multiple;
        ItemOptions options;
        const char* tapped;
        QString checked, solutions, answers;
    };
    // In the first row b is wrong, so everything stays open to change. In the second, the right
    // choice of a locks the whole group at once. Where several can be chosen, only the right tick
    // is locked. The last row gets P for right and wrong alike, and its solutions aren't shown.
    const Case cases[] = {
        { false, {}, "b", "- xW - -", "-S! -! -S! -!", "-! xW! -! -!" },
        { false, {}, "a", "xC! -! -! -!", "xC! -! -S! -!", "xC! -! -! -!" },
        { true, {}, "ab", "xC! xW - -", "xC! -! -S! -!", "xC! xW! -! -!" },
        { true, { .proposed = true }, "ab", "xC! xP - -", "xC! -! -S! -!", "xC! xP! -! -!" },
        { true, { .correctable = false }, "ab", "xP xP - -", "xP! xP! -! -!", "xP! xP! -! -!" },
    };
    for (const auto& [multiple, options, tapped, checked, solutions, answers] : cases) {
        open(multiple, options);
        tap(tapped);
        check();
        EXPECT_EQ(look(), checked) << tapped;
        activity->check();
        activity->showSolutions();
        EXPECT_EQ(look(), solutions) << tapped;
        activity->showAnswers();
        EXPECT_EQ(look(), answers) << tapped;
    }
}

TEST_F(Choice, ShowsTheKeyWithoutAnyJudgementBeforeACheck)
{
    open();
    tap("b");
    // Goes past the helper, so setCheckClicked() isn't called. The key then appears as ticks with
    // S on a and c, and b gets no W.
    activity->check();
    activity->showSolutions();
    EXPECT_EQ(look(), "xS! -! xS! -!");
    activity->showAnswers();
    EXPECT_EQ(look(), "-! x! -! -!");
}

TEST_F(Choice, IsFoundAsItWasLeft)
{
    open(true);
    tap("ab");
    check();
    const auto saved = activity->records();
    open(true);
    EXPECT_TRUE(activity->restore(saved));
    // The flag is false this time, yet the marks are those from before, so they come from the
    // restored records.
    check(false);
    EXPECT_EQ(look(), "xC! xW - -");
    activity->display("a")->placeInText({ 5, 5, 25, 25 }); // after a rotation
    EXPECT_EQ(look(), "xC! xW - -");
    EXPECT_TRUE(activity->isAnswered());
    activity->reset();
    EXPECT_EQ(look(), "- - - -");
    EXPECT_FALSE(activity->isAnswered());
}

TEST_F(Choice, TakesAPressCloseByForTheNearest)
{
    open(true); // boxes of 25 pixels
    // a reaches from 100 to 125 and b from 132 to 157. A press at 130 is 5 away from a but 2 from
    // b, so b takes it; at 126 it is 1 from a, which loses its tick. 80 is 20 above the boxes and
    // reaches neither.
    for (auto* id : { "a", "b" })
        activity->display(id)->placeInText({ *id == 'a' ? 100.0 : 132.0, 100, 25, 25 });
    stage->click({ 95, 95 });
    EXPECT_EQ(look(), "x - - -");
    stage->click({ 130, 112 });
    EXPECT_EQ(look(), "x x - -");
    stage->click({ 126, 112 });
    EXPECT_EQ(look(), "- x - -");
    stage->click({ 112, 80 }); // too far away
    EXPECT_EQ(look(), "- x - -");
}

TEST_F(Choice, KeepsItsTextInTheBoxThatTheDocumentGivesIt)
{
    const struct {
        const char* style;
        double width, height;
    } cases[] = { { "tick", 200, 30 }, { "tick", 90, 44 }, { "highlight", 120, 30 },
        { "tick", 200, runtime::Unset }, { "tick", 25, 25 }, { "underline", 20, 20 } };
    for (const auto& [style, width, height] : cases) {
        QcmObject option{ { .id = "a" } };
        option.label = "Une réponse un peu longue";
        option.styleOptions.selectionStyle = style;
        option.styleOptions.x = option.styleOptions.y = 200;
        option.styleOptions.width = width;
        option.styleOptions.height = height;
        show(QcmContent{ .items = { { "g", false, { option } } } });

        // Rounded outwards and widened a little, so that soft edges still count as inside.
        const auto box = activity->display("a")->stageBox().toAlignedRect().adjusted(-1, -1, 1, 2);
        // Leaves out the first 30 pixels, so that a tick alone can't pass for the words.
        const auto words = box.adjusted(30, 4, -2, -4);
        auto picture = stage->snapshot(1, Qt::white);
        QImage blank(picture.size(), picture.format());
        blank.fill(Qt::white);
        EXPECT_NE(picture.copy(words), blank.copy(words)) << style << width;
        // The painter is a temporary and ends with this statement, so the picture is finished when
        // it is compared. With the box painted over, any pixel that still differs was drawn
        // outside it.
        QPainter(&picture).fillRect(box, Qt::white);
        EXPECT_EQ(picture, blank) << style << width; // nothing beside it
        // Widths of 25 and 20 have no room for the words, so only the larger ones must be kept
        // exactly.
        if (width > 50) {
            EXPECT_EQ(activity->display("a")->width(), width);
        }
    }
}
