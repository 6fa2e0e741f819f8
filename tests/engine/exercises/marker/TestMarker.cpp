/*
 * Tests an exercise in which words of a text are coloured, by moving a finger over them on the
 * stage and comparing what they show afterwards. The fixture wraps a text in the XML of an
 * exercise, parses it and collects the displays of words and blanks in tree order, so that tests
 * can name them by index. Strokes go from one index to another, and look() turns the list into a
 * short string of signs and colours. The list holds bare pointers into the view tree, so it has to
 * be collected anew after new content is set. Further tests compare parsed ids, saved answers, a
 * report, positions and a snapshot.
 */
#include "engine/exercises/marker/MarkerActivity.h"
#include "engine/exercises/tiles/TilesTest.h"

using namespace engine;

namespace {

// Words to be marked, in the exercise as it is read from a file.
class Marker : public TilesTest {
protected:
    // Character data lets a text hold tags such as select without their becoming nodes of the
    // outer document. The text itself must not contain the end mark of such a section.
    static QString paragraph(const QString& text, const QString& attributes = "id='p'")
    {
        return "<item " + attributes + " stepY='10'><text><![CDATA[" + text + "]]></text></item>";
    }
    // The types go before the items inside the marker element. Callers dereference the result at
    // once, so what they pass has to be readable as an exercise.
    static std::optional<ExerciseContent> read(const QString& items, const QString& types)
    {
        return ExeParser(ExerciseDefaults(), "file:///book/")
            .parse(runtime::XmlNode::parse("<exe><layout><title>Titre</title></layout><marker>" + types
                + items + "</marker><attempts>0</attempts></exe>"));
    }
    // Without other types there are two: in the looks below "a" shows as l and "b" as y.
    void open(const QString& items,
        const QString& types = "<types><type id='a'>noms</type><type id='b'>verbes</type></types>")
    {
        exercise->setContent(*read(items, types));
        // Strokes aim at the middles of the words' boxes, so the views need their places first.
        stage->update();
        // The old pointers belong to displays of the content before.
        words.clear();
        collect(*exercise->activitiesContainer);
    }
    // Goes depth first and takes a view before its children, so the indexes follow the order in
    // the tree. Blanks have displays of the same type and therefore take indexes too.
    void collect(runtime::View& view)
    {
        if (auto* word = dynamic_cast<MarkerDisplay*>(&view))
            words.push_back(word);
        for (const auto& child : view.children())
            collect(*child);
    }
    const MarkerObject& item(int word) const { return words.at(std::size_t(word))->item(); }
    QPointF middle(int word) const { return TilesTest::middle(*words.at(std::size_t(word))); }
    // Passes over one word half way, by whole-number division: 2 to 6 goes through 4, and 6 to 7
    // touches 6 twice. With equal ends it is a tap on one word.
    void stroke(int from, int to)
    {
        stage->press(middle(from));
        stage->move(middle((from + to) / 2));
        stage->move(middle(to));
        stage->release(middle(to));
        stage->update();
    }
    void choose(const char* type) { press(*exercise->find(type)); }
    // Each word and blank: the first letter of its colour, or "-", behind its sign: + right, ! wrong, ?
    // missing.
    QString look() const
    {
        QString look;
        for (const auto* word : words) {
            // Indexed by the number of the feedback value, so the order of this list has to follow
            // the order of that enumeration. The first and the last value show no sign.
            look += QStringList{ "", "+", "!", "?", "" }[int(word->feedback())];
            look += word->shownColor() == MarkerObject::NoHilight ? '-' : word->shownColor().front();
        }
        return look;
    }

    std::vector<MarkerDisplay*> words; // and blanks
};

// Words at 0, 2, 4 and so on; 2 to 6 are one solution.
const char* const Sea = "Une <select type='a'>plaine sous marine</select> se <select type='b'>forme</select>";

} // namespace

// Saved answers name words by these ids, so another way of counting would lose them. Blanks and
// line breaks have counters of their own, yet they also leave gaps in the numbers of words: "The
// cat" gives marker_001, space_001 and marker_003.
TEST_F(Marker, ReadsWordsWithTheIdsOfSavedAnswers)
{
    const struct {
        QString text, words;
    } cases[] = {
        { "The cat", "marker_001=The space_001 marker_003=cat" },
        { "Le <select type='a'>gros chat</select> dort ",
            "marker_001=Le space_001 marker_004=gros:sel01 space_003 marker_005=chat:sel01 space_005 "
            "marker_008=dort" },
        { R"(A "B" C)",
            R"(marker_001=A space_001 space_002 marker_004=" marker_005=B space_003 marker_006=" space_004 marker_009=C)" },
        { "A<BR />B &amp; C",
            "marker_001=A space_001 line_br_001 space_002 marker_003=B space_003 marker_005=& space_004 "
            "marker_007=C" },
        { "<select type = \"a\" >un  deux</select>",
            "marker_001=un:sel01 space_001 marker_002=:sel01 space_002 marker_003=deux:sel01" },
        // Tags are no words, but count as ever.
        { "Le <select type='a'>gros <b>chat</b></select> <i>dort</i>",
            "marker_001=Le space_001 marker_003=gros:sel01 space_002 marker_005=chat:sel01 space_003 "
            "marker_007=dort" },
        { "<select type='a'>O temps,<br/>suspends</select> <font color=\"#F00\">ton</font> 10<sup>3</sup>",
            "marker_001=O:sel01 space_001 marker_003=temps,:sel01 space_002 line_br_001 space_003 "
            "marker_005=suspends:sel01 space_004 space_005 space_006 space_007 marker_013=ton space_008 "
            "marker_015=10³" },
        { "<select type='x'>inconnu</select>", "marker_001=inconnu" },
        { "", "" },
    };
    for (const auto& [text, words] : cases) {
        // Only type "a" is declared, which is why the word selected as "x" comes out without a
        // selection id.
        const auto content = read(paragraph(text), "<types><type id='a'>noms</type></types>");
        QStringList read;
        for (const auto& word : std::get<MarkerContent>(content->activities.at(0)).items) {
            // Words are written as id=text and blanks by their id alone; a selection id follows a
            // colon. Two blanks in a row enclose a word without text, hence "marker_002=:sel01".
            read << word.id + (word.id.startsWith("marker") ? '=' + word.text : "")
                    + (word.selectId.isEmpty() ? "" : ':' + word.selectId);
        }
        EXPECT_EQ(read.join(' '), words);
    }
}

TEST_F(Marker, ShowsBlanksWhereTheTextHasThem)
{
    open(paragraph(R"(A "B" C)"));
    QString shown;
    // The parser yields two blanks before the first quotation mark, but only one may be seen.
    // Items without width are left out, so the rest has to read exactly like the source.
    for (const auto* word : words)
        shown += word->width() > 0 ? word->item().text : "";
    EXPECT_EQ(shown, R"(A "B" C)");
}

TEST_F(Marker, MarksWithTheFinger)
{
    open(paragraph("un deux trois quatre cinq") + paragraph("six sept", "id='q'"));
    // Five words and four blanks take 0 to 8, the second paragraph 9 to 11. The strokes below
    // count on this.
    ASSERT_EQ(words.size(), 12);
    stroke(2, 6);
    EXPECT_EQ(look(), "--lllll-----");
    choose("b");
    stroke(4, 4); // in the middle: the ends of the stroke before lose their colour
    EXPECT_EQ(look(), "----y-------");
    EXPECT_TRUE(exercise->isAnswered());
    // A second tap in the same colour takes the mark away, and with it the answer.
    stroke(4, 4);
    EXPECT_EQ(look(), "------------");
    EXPECT_FALSE(exercise->isAnswered());
    // Colours 6 to 8 from the end. The next stroke starts on the same words and ends on 10, in the
    // other paragraph, so nothing beyond 8 may change.
    stroke(8, 6); // backwards
    stroke(6, 10); // never into the next paragraph
    EXPECT_EQ(look(), "------yyy---");
    choose("b"); // none is chosen any more
    // Without a chosen colour a stroke erases. It touches only 6 and 7, yet 8 goes as well, since
    // the mark is removed as a whole.
    stroke(6, 7);
    EXPECT_EQ(look(), "------------");

    choose("a");
    stage->press(middle(0));
    stage->move(middle(2));
    // No word lies under the release, so the stroke keeps the words reached by the last move, 0 to
    // 2.
    stage->release({ 1000, 500 }); // beside the text
    EXPECT_EQ(look(), "lll---------");
}

TEST_F(Marker, SaysWhatIsRight)
{
    // The sign stands at the first item of a stroke. A solution may be marked in pieces, as 2 and
    // then 4 to 6, and a blank too many at the start does no harm; a missing word or one too many
    // makes the stroke wrong. Word 10 belongs to type "b", so the colour of "a" is wrong there.
    // When solutions are shown, "?" marks those that weren't found.
    const struct {
        std::vector<std::pair<int, int>> strokes; // in the colour of "a"
        QString checked, solved;
    } cases[] = {
        { { { 2, 6 } }, "--+lllll----", "--+lllll---?y" },
        { { { 2, 2 }, { 4, 6 } }, "--+l-+lll----", "--+ll+lll---?y" },
        { { { 2, 4 } }, "--!lll------", "--?lllll---?y" },
        { { { 4, 8 } }, "----!lllll--", "--?lllll---?y" },
        { { { 1, 6 } }, "-+llllll----", "--+lllll---?y" },
        { { { 0, 6 } }, "!lllllll----", "--?lllll---?y" },
        { { { 10, 10 } }, "----------!l", "--?lllll---?y" },
        { {}, "-----------", "--?lllll---?y" },
    };
    for (const auto& [strokes, checked, solved] : cases) {
        open(paragraph(Sea));
        for (const auto& [from, to] : strokes)
            stroke(from, to);
        const auto own = look();
        press(*exercise->checkButton);
        EXPECT_EQ(look(), checked);
        press(*exercise->solutionsButton);
        EXPECT_EQ(look(), solved);
        press(*exercise->answersButton);
        EXPECT_EQ(look(), checked);
        stroke(0, 4);
        EXPECT_EQ(look(), checked); // nothing can be marked now
        press(*exercise->resetButton);
        // After a reset words can be marked again, still in the colour of "a".
        stroke(0, 0);
        EXPECT_EQ(look(), "l----------");
    }
}

TEST_F(Marker, FindsStrokesAsTheyWereLeft)
{
    const auto text = paragraph("un deux trois quatre cinq");
    open(text);
    stroke(2, 6);
    const auto saved = exercise->data();
    open(text);
    exercise->setData(saved);
    EXPECT_EQ(look(), "--lllll--");
    EXPECT_EQ(exercise->data(), saved);
    // The first tap colours 8 and the second erases it. Had it joined the restored stroke, the
    // erasing would have taken 2 to 6 along.
    stroke(8, 8); // beside the old one, which it doesn't join
    stroke(8, 8);
    EXPECT_EQ(look(), "--lllll--");

    // The words are the same but the paragraph has another id, so the saved answers don't apply to
    // it.
    open(paragraph("un deux trois quatre cinq", "id='other'"));
    exercise->setData(saved);
    EXPECT_EQ(look(), "---------");
}

TEST_F(Marker, TellsWordsOfTheSameNameApart)
{
    // The thousandth word has the id of one before it. A blank counts as a word.
    open(paragraph(QStringList(520, "mot").join(' ')));
    const auto last = int(words.size()) - 1;
    // Finds the first word with the name of the last one. If there were no earlier one, the search
    // would end at the last word itself and the assertion would stop the test.
    const auto twin
        = std::ranges::find_if(words, [&](auto* word) { return word->name() == words.back()->name(); });
    ASSERT_NE(*twin, words.back());
    words.back()->item().hilight = "yellow";
    words.back()->item().selectGroup = 1;
    // Gives the exercise its own answers back: the mark has to return to the last word and not to
    // its twin.
    exercise->setData(exercise->data());
    EXPECT_FALSE(item(int(twin - words.begin())).isMarked());
    EXPECT_TRUE(item(last).isMarked());

    // Two texts have the same ids: the order of their answers tells them apart.
    const auto two = [&] {
        auto content = *read(paragraph("un deux"), {});
        content.activities.push_back(content.activities.front());
        // The copy differs from the first text in nothing but this position.
        std::get<MarkerContent>(content.activities.back()).groupOrders.front().layoutY = 300;
        exercise->setContent(std::move(content));
        words.clear();
        collect(*exercise->activitiesContainer);
    };
    two();
    words.back()->item().hilight = "yellow";
    words.back()->item().selectGroup = 1;
    const auto saved = exercise->data();
    two();
    exercise->setData(saved);
    // Six items, three to a text: the mark is on the last word of the second one.
    EXPECT_EQ(look(), "-----y");
}

TEST_F(Marker, ShowsHowAClassDid)
{
    open(paragraph(Sea));
    exercise->setTeacherModeEnabled(true);
    stage->update();
    stroke(2, 4);
    press(*exercise->reportButton);
    exercise->setReportData(
        QString(R"({"reportExeClass":0.5,"reportItemClass":{"%1":0.5}})").arg(item(2).id));
    stage->update();
    const auto* badges = exercise->find("reportBadges");
    ASSERT_TRUE(badges);
    EXPECT_EQ(badges->children().size(), 2); // the exercise and the word
    // The badge has to begin to the right of "Une", so it doesn't cover the word before the one it
    // belongs to.
    EXPECT_GE(exercise->find("report_" + item(2).id)->stageBox().left(), words[0]->stageBox().right());
    stroke(0, 4);
    EXPECT_EQ(look(), "-----------"); // neither solutions nor marks
}

TEST_F(Marker, KeepsTheTextOnTheScreen)
{
    // The second text asks for a place at y 100, and has to move down if the first one reaches
    // further.
    open(paragraph(QStringList(60, "mot").join(' '), "id='p' w='900'")
        + paragraph("un deux", "id='q' x='60' y='100'"));
    for (const auto& size : { QSizeF(1024, 768), QSizeF(768, 1024) }) {
        stage->setStageSize(size);
        stage->update();
        // The lowest edge of the first text, which is group 0. The last word belongs to the second
        // text and may not begin above it.
        double end = 0;
        for (const auto* word : words) {
            EXPECT_LT(word->stageBox().right(), size.width());
            if (word->item().group == 0)
                end = std::max(end, word->stageBox().bottom());
        }
        EXPECT_GE(words.back()->stageBox().top(), end);
    }
}

TEST_F(Marker, OffersItsColorsWithoutATitleAbove)
{
    // Calls the inherited open(), which the one above hides, with an empty layout. It doesn't fill
    // the list of words, so the word is looked up by its id.
    TilesTest::open("<marker><types><type id='a'>noms</type><type id='b'>verbes</type></types>"
            + paragraph("un deux") + "</marker>",
        "");
    choose("b");
    stage->click(tile("marker_001"));
    EXPECT_EQ(dynamic_cast<MarkerDisplay&>(tile("marker_001")).shownColor(), "yellow");
}

TEST_F(Marker, CoversNoWordWithASign)
{
    open("<item id='p' w='300'><text>" + QStringList(30, "magma").join(' ') + "</text></item>");
    // The first word of the second line: its top lies below the bottom of the first word. The
    // narrow width makes the text wrap.
    const auto* below = *std::ranges::find_if(
        words, [&](const auto* word) { return word->stageBox().top() > words[0]->stageBox().bottom(); });
    // Cuts the first four words out of a picture of the stage, less three pixels above and below.
    // A sign of the line beneath that reached into them would change the picture.
    const auto lineAbove = [&] {
        return stage->snapshot().copy(
            words[0]->stageBox().united(words[6]->stageBox()).adjusted(0, 3, 0, -3).toRect());
    };
    const auto before = lineAbove();
    // The text has no solutions, so a marked word is wrong and gets a sign.
    stage->click(*below);
    press(*exercise->checkButton);
    EXPECT_EQ(below->feedback(), Feedback::Wrong);
    EXPECT_EQ(lineAbove(), before);
}
