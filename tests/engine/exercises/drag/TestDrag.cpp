/*
 * Drags the tiles of an exercise about on a stage, presses its buttons and checks where the tiles
 * end up, how they are marked and what is saved. placed() reads the saved data while isOn()
 * compares boxes on the stage, so the two can differ, as they do while solutions are shown. A test
 * opens an exercise first and then acts on it. After new data or a new stage size, stage->update()
 * has to run before boxes are read. The last test needs no stage and checks a calculation alone.
 */
#include "engine/exercises/drag/DragDisplay.h"
#include "engine/exercises/report/ReportDisplay.h"
#include "engine/exercises/tiles/TilesTest.h"
#include "runtime/values/Json.h"

using namespace engine;
using runtime::Value;

namespace {

class Drag : public TilesTest {
protected:
    // What the user has put on each target: "one:a many:b,c".
    QString placed() const
    {
        // Targets come in the order of the records, and tiles in the order in which they are
        // listed as children. Records without children are left out, so an exercise where nothing
        // is placed gives an empty string.
        QStringList targets;
        for (const auto& record : records()) {
            QStringList tiles;
            for (const auto& child : record["children"].items())
                tiles << child["id"].toText();
            if (!tiles.isEmpty())
                targets << record["id"].toText() + ':' + tiles.join(',');
        }
        return targets.join(' ');
    }
    std::vector<Value> records() const
    {
        // Data that is not JSON becomes an empty Value here, since an optional that holds nothing
        // must not be read. Only the first activity is looked at.
        return runtime::json::parse(exercise->data().toText())
            .value_or(Value())["activitesData"]
            .at(0)["data"]
            .items();
    }
    Feedback feedback(const char* id) const { return tile(id).feedback(); }
    bool isOn(const char* id, const char* target) const
    {
        // The middle of the tile decides, so a tile that juts out over the edge still counts as on
        // the target.
        return tile(target).stageBox().contains(tile(id).stageBox().center());
    }
};

// A target for one tile and one for many; "b" can be used again and again.
const char* const Sorting = R"(<drag>
    <draggable id="a" x="20" y="300" width="100"><text>arbre</text></draggable>
    <draggable id="b" x="140" y="300" width="100" duplicate="true"><text>buisson</text></draggable>
    <draggable id="c" x="260" y="300" width="100"><text>caillou</text></draggable>
    <target id="one" x="20" y="100" width="160" height="60"><solution>a</solution></target>
    <target id="many" x="300" y="100" width="160" height="150" container="true" capitalize="true">
        <solution>b|c|b</solution></target>
</drag>)";

} // namespace

TEST_F(Drag, PutsTilesOnTargets)
{
    open(Sorting);
    // Kept because a tile that loses its target has to return to exactly this box, whether another
    // tile pushed it out or it was dropped on nothing.
    const auto home = tile("a").stageBox();
    drag("a", "one");
    EXPECT_TRUE(isOn("a", "one"));
    drag("c", "one"); // takes the place of the other
    EXPECT_EQ(placed(), "one:c");
    EXPECT_EQ(tile("a").stageBox(), home);
    drag("c", "many");
    drag("a", "many");
    // Tiles are listed in the order of their arrival, c before a, not in that of the exercise.
    EXPECT_EQ(placed(), "many:c,a");
    EXPECT_TRUE(isOn("a", "many") && isOn("c", "many"));
    EXPECT_FALSE(tile("a").stageBox().intersects(tile("c").stageBox()));
    drag("a", QPointF(900, 500)); // onto nothing
    EXPECT_EQ(placed(), "many:c");
    EXPECT_EQ(tile("a").stageBox(), home);
    drag("a", tile("one").stageBox().topLeft()); // its edge is outside
    EXPECT_EQ(placed(), "many:c");
}

TEST_F(Drag, HandsOutCopies)
{
    open(Sorting);
    const auto home = tile("b").stageBox();
    // Copies are saved under the id of their original, so five drags give five times b. The
    // original stays in its place and can be dragged again.
    for (int time = 0; time < 5; ++time)
        drag("b", "many");
    drag("b", QPointF(900, 500)); // goes away again
    EXPECT_EQ(tile("b").stageBox(), home);
    EXPECT_EQ(placed(), "many:b,b,b,b,b");
    // The target was declared 150 high, so being higher than 200 shows that its height follows its
    // content.
    EXPECT_GT(tile("many").height(), 5 * 40); // has grown for them
    // The id b leads to the original, so a copy has to be taken hold of by a point within the
    // target instead.
    drag(tile("many").stageBox().topLeft() + QPointF(80, 20), middle(tile("one")));
    EXPECT_EQ(placed(), "one:b many:b,b,b,b");
    EXPECT_TRUE(exercise->isAnswered());
    press(*exercise->resetButton);
    EXPECT_EQ(placed(), "");
    EXPECT_FALSE(exercise->isAnswered());
    // Sorting declares three draggables and two targets, which makes five. More records would mean
    // that copies outlived the reset.
    EXPECT_EQ(records().size(), 5);
}

TEST_F(Drag, HandsOutCopiesWithTheirPicture)
{
    open(R"(<drag><draggable id="a" width="50" height="50" duplicate="true"><image>a.png</image></draggable>
        <target id="one" x="200" y="200" width="90" height="90"/></drag>)");
    drag("a", "one");
    // A new copy is added behind the other children of the view that holds the original, so it is
    // found at the end. The cast gives null if something else stands there, and the assertion then
    // ends the test before the copy is read.
    const auto* copy = dynamic_cast<const DragDisplay*>(tile("a").parent()->children().back().get());
    ASSERT_TRUE(copy && copy->isCopy());
    // The exercise only says a.png. The copy must hold the address that was made from it, or its
    // picture could not be loaded.
    EXPECT_EQ(copy->item().image, "file:///book/a.png");
}

TEST_F(Drag, TellsRightFromWrongAndLocksWhatIsRight)
{
    open(Sorting);
    drag("a", "one");
    press(*exercise->checkButton);
    EXPECT_EQ(feedback("a"), Feedback::Correct);
    // Once found right, the tile can neither be moved away nor pushed out by c, although this
    // target gives way to a newcomer before a check.
    drag("a", "many");
    drag("c", "one"); // the right one stays
    EXPECT_EQ(placed(), "one:a");

    // The reset also undoes the lock, otherwise the next drag would leave the tile where it is.
    press(*exercise->resetButton);
    drag("a", "many");
    press(*exercise->checkButton);
    EXPECT_EQ(feedback("a"), Feedback::Wrong);
    // Another stage size makes everything be placed anew. The mark and the place of the tile must
    // both outlast that.
    stage->setStageSize({ 768, 1024 });
    stage->update();
    EXPECT_EQ(feedback("a"), Feedback::Wrong);
    EXPECT_TRUE(isOn("a", "many"));
    drag("a", "one");
    // Moving a wrong tile takes its mark away. Although a is right on its new target, nothing says
    // so until the next check.
    EXPECT_EQ(feedback("a"), Feedback::None);
}

TEST_F(Drag, ShowsSolutionsAndTheUsersOwnAgain)
{
    // With a single attempt, one check is enough for the solutions to be offered.
    open(Sorting, "<attempts>1</attempts>");
    drag("c", "one");
    drag("b", "many");
    drag("a", "many");
    press(*exercise->checkButton);
    const auto own = placed();
    press(*exercise->solutionsButton);
    EXPECT_TRUE(isOn("a", "one") && isOn("c", "many"));
    EXPECT_EQ(feedback("a"), Feedback::Solution);
    // The stage shows the solutions now, but the data must still hold "one:c many:b,a". Otherwise
    // saving at this moment would replace the user's answers by the right ones.
    EXPECT_EQ(placed(), own);
    drag("a", "many"); // nothing can be moved
    EXPECT_TRUE(isOn("a", "one"));
    press(*exercise->answersButton);
    // The answers return to their targets together with their marks, so c is wrong again without
    // another check.
    EXPECT_TRUE(isOn("c", "one") && isOn("a", "many"));
    EXPECT_EQ(feedback("c"), Feedback::Wrong);
    EXPECT_EQ(placed(), own);
}

TEST_F(Drag, FindsATileForEveryTargetWhereOneFitsSeveral)
{
    // The first target takes a or b, the second only a. Giving the first target the first tile
    // that fits would use up a and leave nothing for the second, so the tiles have to be shared
    // out with both targets in view. This local text hides the member of the same name, hence
    // this->exercise below.
    const QString exercise = R"(<drag>
        <draggable id="a" x="20" y="300" width="100"><text>a</text></draggable>
        <draggable id="b" x="140" y="300" width="100"><text>b</text></draggable>
        <target id="any" x="20" y="100" width="160" height="60"><solution>a|b</solution></target>
        <target id="first" x="300" y="100" width="160" height="60"%1><solution>a</solution></target></drag>)";
    for (const auto* kind : { "", R"( container="true")" }) {
        // Six rounds in all: both kinds of target, each with nothing placed, with a and with b.
        // When a lies on the first target it is right there, yet it has to move for the solutions,
        // because the second target can take no other tile.
        for (const auto* own : { "", "a", "b" }) { // on the target where both are right
            open(exercise.arg(kind));
            if (*own)
                drag(own, "any");
            press(*this->exercise->solutionsButton);
            EXPECT_TRUE(isOn("b", "any") && isOn("a", "first")) << kind << own;
        }
    }
}

// "porte", the noun, and "porte", the verb.
TEST_F(Drag, LetsTilesThatReadTheSameStandForEachOther)
{
    // The second text ends in a blank that the first lacks, so texts must count as the same
    // despite blanks at their end.
    const char* const Words = R"(<drag>
        <draggable id="noun" x="20" y="300" width="100"><text>porte</text></draggable>
        <draggable id="verb" x="140" y="300" width="100"><text>porte </text></draggable>
        <draggable id="other" x="260" y="300" width="100"><text>table</text></draggable>
        <target id="nouns" x="20" y="100" width="160" height="150" container="true">
            <solution>noun|other</solution></target>
        <target id="verbs" x="300" y="100" width="160" height="150" container="true">
            <solution>verb</solution></target></drag>)";
    // The marks are those of the noun and then of the verb. On exchanged targets both are right,
    // as each stands for the other. With both on "nouns", one place is left for such a word, and
    // the tile that the solution names gets it: the noun is right and the verb too many, "CW". On
    // "verbs" it is the other way round, "WC".
    const struct {
        const char *noun, *verb;
        QString marks;
    } cases[] = {
        { "nouns", "verbs", "CC" },
        { "verbs", "nouns", "CC" },
        { "nouns", "nouns", "CW" },
        { "verbs", "verbs", "WC" },
    };
    for (const auto& [noun, verb, marks] : cases) {
        open(Words, "<layout/>");
        drag("noun", noun);
        drag("verb", verb);
        press(*exercise->checkButton);
        const auto saved = exercise->data();
        // The second round opens the exercise anew and gives it the saved data, without a check.
        // The marks must come out the same, even where they depend on which tile stands for which.
        for (const bool isFoundAgain : { false, true }) {
            if (isFoundAgain) {
                open(Words, "<layout/>");
                exercise->setData(saved);
                stage->update();
            }
            QString shown;
            for (const auto* id : { "noun", "verb" })
                shown += tile(id).item().correct ? 'C' : 'W';
            EXPECT_EQ(shown, marks) << noun << verb << isFoundAgain;
        }
        press(*exercise->solutionsButton);
        // Of the four cases only the one with exchanged targets and two right tiles may remain
        // exchanged. In the others the tile that is wrong moves to its own target: for "WC" the
        // noun goes from "verbs" to "nouns".
        const bool isSwapped = isOn("noun", "verbs");
        EXPECT_EQ(isSwapped, marks == "CC" && QString(noun) == "verbs")
            << noun << verb; // what is right stays
        EXPECT_TRUE(isOn("verb", isSwapped ? "nouns" : "verbs")) << noun << verb;
    }

    // What was found right stays so: the other one is too many now.
    open(Words, "<layout/>");
    drag("verb", "nouns");
    press(*exercise->checkButton);
    drag("noun", "nouns");
    press(*exercise->checkButton);
    EXPECT_EQ(feedback("verb"), Feedback::Correct);
    EXPECT_EQ(feedback("noun"), Feedback::Wrong);

    // Tiles that show nothing, or only a blank, never do.
    for (const auto* blank : { "", "&#x2009;", "&amp;nbsp;" }) {
        // Both words are replaced, so the two tiles again show the same, namely nothing. If that
        // were enough to exchange them, the noun would be right on "verbs".
        open(QString(Words).replace("porte", blank), "<layout/>");
        drag("noun", "verbs");
        press(*exercise->checkButton);
        EXPECT_EQ(feedback("noun"), Feedback::Wrong) << blank;
    }
}

TEST_F(Drag, IsFoundAsItWasLeft)
{
    open(Sorting);
    drag("c", "one");
    drag("b", "many");
    drag("b", "many");
    press(*exercise->checkButton);
    const auto data = exercise->data();
    open(Sorting);
    EXPECT_EQ(placed(), "");
    // The exercise was opened anew and is empty, so all that shows up now comes from the data,
    // including two copies that have to be made again.
    exercise->setData(data);
    stage->update();
    EXPECT_EQ(placed(), "one:c many:b,b");

    // A tile that is no longer there costs only itself.
    auto older = data.toText();
    // The list of "many" is the one that starts with b, so only the first of its two copies gets
    // an unknown id.
    older.replace(R"("children":[{"id":"b"})", R"("children":[{"id":"gone"})");
    // Replacing does nothing if the data is written differently one day. The test stops here then,
    // rather than fail below for a misleading reason.
    ASSERT_NE(older, data.toText());
    exercise->setData(older);
    EXPECT_EQ(placed(), "one:c many:b");
}

// As exercises of the older format are turned into: a line of tiles and a column for each answer.
TEST_F(Drag, SortsIntoColumnsBelowTheirNames)
{
    const QString layout = R"(<layout><title>Titre</title>
        <startposition><![CDATA[<tov_item ref="drag_1"/><tov_item ref="drag_2"/><tov_item ref="drag_3"/>]]></startposition>
        <table gap="120"><labels><item_name/>%1</labels><item><head/>%2</item></table></layout>)";
    QString names, places, targets, tiles;
    for (int number = 1; number <= 6; ++number) {
        names += QString("<option_name>Colonne %1</option_name>").arg(number);
        places += QString(R"(<option ref="t%1"/>)").arg(number);
        targets += QString(
            R"(<target id="t%1" container="true" height="50"><solution>drag_1|drag_2</solution></target>)")
                       .arg(number);
    }
    // The number of a tile is one more than the count of opening tags so far, giving drag_1 to
    // drag_3. Closing tags start with a slash and are not counted.
    for (const auto* text : { "mot", "un très grand mot composé", "un mot" })
        tiles += QString(R"(<draggable id="drag_%1"><text>%2</text></draggable>)")
                     .arg(tiles.count("<d") + 1)
                     .arg(text);
    open("<drag>" + tiles + targets + "</drag>", layout.arg(names, places));

    // A short word gets as wide a tile as a long one, so the width does not tell which tile
    // belongs where.
    EXPECT_EQ(tile("drag_1").width(), tile("drag_2").width());
    EXPECT_GT(tile("drag_2").x(), tile("drag_1").stageBox().right());
    EXPECT_GT(tile("t1").y(), tile("drag_3").stageBox().bottom());
    for (const auto* id : { "t1", "t2", "t3", "t4", "t5", "t6" }) { // what has no room stands below
        EXPECT_TRUE(exercise->box().contains(tile(id).stageBox())) << id;
        EXPECT_GE(tile(id).width(), tile("drag_2").width()) << id;
    }
    drag("drag_1", "t1");
    drag("drag_2", "t1");
    EXPECT_EQ(placed(), "t1:drag_1,drag_2");
    EXPECT_TRUE(isOn("drag_1", "t1") && isOn("drag_2", "t1"));

    exercise->setTeacherModeEnabled(true);
    stage->update();
    press(*exercise->reportButton);
    exercise->setReportData(R"({"reportItemClass":{"drag_1":0.5}})"); // makes room for a badge at the left
    stage->update();
    // The badge is expected 40 to the left of the tile and level with its top, so the tiles must
    // leave that much room.
    EXPECT_EQ(exercise->find("report_drag_1")->stageBox().topLeft(),
        tile("drag_1").stageBox().topLeft() - QPointF(40, 0));
}

TEST_F(Drag, ShowsHowAClassDid)
{
    // The class has 0.5 for a, while its only pupil has 1 for a and 0.5 for the whole exercise.
    // These numbers differ so that the value found below can come from one place only.
    const char* const Report = R"({"reportExeClass":0.71,"users":[{"nome":"Inès","cognome":"Roy"}],
        "reportExeUser":[0.5],"reportItemClass":{"a":0.5,"b":1},"reportItemUser":{"a":[1],"b":[0]}})";
    open(Sorting);
    exercise->setTeacherModeEnabled(true);
    stage->update();
    drag("c", "one");
    const auto own = exercise->data();
    Value chosen;
    exercise->listen(ExerciseEvent::EXERCISE_USER_VIEW_REQUEST, exercise.get(),
        [&](runtime::Event& event) { chosen = event.info(); });

    press(*exercise->reportButton);
    exercise->setReportData(Report);
    stage->update();
    EXPECT_TRUE(exercise->data().isNothing()); // nothing is saved over the user's own
    const auto* badges = exercise->find("reportBadges");
    ASSERT_TRUE(badges);
    // The solution of "many" names b twice, so there are three tiles b with a badge. With a and
    // the exercise that makes five.
    EXPECT_EQ(badges->children().size(), 5); // the exercise, "a", and "b" with its two copies
    // The user had put c on this target. While the report is shown, the tiles lie where the
    // solutions want them.
    EXPECT_TRUE(isOn("a", "one"));
    EXPECT_EQ(exercise->find("report_a")->stageBox().topLeft(),
        QPointF(tile("a").stageBox().topLeft() - QPointF(40, 0)));

    press(*exercise->find("report_a"));
    press(*stage->overlay().find("Inès Roy"));
    EXPECT_EQ(chosen["nome"].toText(), "Inès");
    // The badge of a was pressed, so the pupil's value for that tile is sent along, not the 0.5 of
    // the exercise.
    EXPECT_EQ(chosen["report"].toInt(), 1);

    // Answers of one pupil take the place of the class: the tiles move to where he put them and
    // the badges go.
    exercise->setData(R"([{"activity":"dragActivity","showingReport":true,
        "data":[{"id":"many","children":[{"id":"a"}]}]}])");
    stage->update();
    EXPECT_TRUE(isOn("a", "many"));
    EXPECT_FALSE(exercise->find("reportBadges"));
    press(*exercise->reportButton); // the class again
    exercise->setReportData(Report);
    press(*exercise->reportButton); // and back
    exercise->setData(own);
    stage->update();
    // Having gone through the class, a pupil and the class again, the exercise must give back the
    // user's data unchanged.
    EXPECT_EQ(exercise->data(), own);
}

TEST_F(Drag, ShowsTheBadgeOfATileBesideThatOfTheExercise)
{
    // The tile starts at 50, so a badge 40 to its left would start at 10 and cover that of the
    // exercise, which stands at 8. One of them has to give way.
    open(R"(<drag><draggable id="a" x="50" y="20" width="100"><text>a</text></draggable>
        <target id="one" x="300" y="200"/></drag>)",
        {});
    exercise->setTeacherModeEnabled(true);
    stage->update();
    press(*exercise->reportButton);
    exercise->setReportData(R"({"reportExeClass":0.5,"reportItemClass":{"a":0.5}})");
    stage->update();
    const auto all = exercise->find("report")->stageBox();
    EXPECT_EQ(all.topLeft(), QPointF(8, 8));
    EXPECT_FALSE(exercise->find("report_a")->stageBox().intersects(all));
}

TEST(ReportDisplay, ShowsEighths)
{
    // A little counts as one eighth, so 0.1, which is 0.8 eighths, gives 1. Otherwise the rest is
    // cut off: 0.99 is 7.92 eighths and gives 7, which keeps the full eight for 1. Values above 1
    // and those that are no number give 0.
    const std::pair<double, int> cases[] = { { 0, 0 }, { 0.1, 1 }, { 0.125, 1 }, { 0.25, 2 }, { 0.5, 4 },
        { 0.99, 7 }, { 1, 8 }, { 1.5, 0 }, { std::nan(""), 0 }, { -0.5, 1 } };
    for (const auto& [average, eighths] : cases)
        EXPECT_EQ(ReportDisplay::eighths(average), eighths) << average;
}
