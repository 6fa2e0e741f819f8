/*
 * Tests exercises whose tiles are linked, put in order or dragged onto targets, by drags, taps and
 * presses of buttons on the stage. Most tests read the answers back from the JSON that the
 * exercise saves, which saved() shortens to a string with a word for a record. Several give that
 * JSON to a newly opened exercise, to see that answers and marks come back as they should. The
 * rest compare the boxes and pictures of tiles for different sizes of the stage, texts and scroll
 * positions.
 */
#include "engine/exercises/drag/DragDisplay.h"
#include "engine/exercises/match/MatchLinkObject.h"
#include "engine/exercises/tiles/TilesTest.h"
#include "runtime/components/Scroller.h"
#include "runtime/values/Json.h"

#include <QImage>
#include <QPainter>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <QTest>

using namespace engine;
using runtime::Value;

namespace {

class Tiles : public TilesTest {
protected:
    // What is saved, a record a word: "a-b:CORRECT" for links, "a:CORRECT" for tiles.
    QString saved() const { return saved(exercise->data()); }
    static QString saved(const Value& data)
    {
        QStringList words;
        const auto answers = runtime::json::parse(data.toText()).value_or(Value());
        // Reads the first activity alone. Where a document has several, the answers of the others
        // don't show up in the string.
        for (const auto& record : answers["activitesData"].at(0)["data"].items()) {
            // Records of tiles have an id, those of links have two ends. The first end is the tile
            // that was dropped on and the second the one that was dragged, so a drag from a to c
            // reads "c-a".
            const auto what = record.has("id") ? record["id"].toText()
                                               : record["match1"].toText() + '-' + record["match2"].toText();
            const auto status = record["status"].toText();
            // What hasn't been checked yet is written without a status.
            words << (status == "IN_PROGRESS" ? what : what + ':' + status);
        }
        return words.join(' ');
    }
};

// Two tiles of the left column and two of the right one.
QString pairs(const QString& attributes = {})
{
    // Right are a with c and b with d. Only the left group names a group that it may be linked to,
    // yet a drag may begin on either side.
    return "<match " + attributes + R"(>
        <item id="a" group="gr01" admitted_link="gr02"><text>a</text></item>
        <item id="b" group="gr01" admitted_link="gr02"><text>b</text></item>
        <item id="c" group="gr02"><text>c</text></item>
        <item id="d" group="gr02"><text>d</text></item>
        <solutions><link item1="a" item2="c"/><link item1="b" item2="d"/></solutions></match>)";
}

// Four tiles, of which the order is b, d, a, c.
const char* const Steps = R"(<order><group id="g" layout="vertical" x="20" w="400" stepY="10">
        <item id="a" order="1" solutionOrder="3" width="300"><text>a</text></item>
        <item id="b" order="2" solutionOrder="1" width="300"><text>b</text></item>
        <item id="c" order="3" solutionOrder="4" width="300"><text>c</text></item>
        <item id="d" order="4" solutionOrder="2" width="300"><text>d</text></item>
    </group></order>)";

} // namespace

// ---- Links

TEST_F(Tiles, AreLinkedByALine)
{
    open(pairs());
    EXPECT_LT(tile("a").stageBox().right(), tile("c").stageBox().left());
    drag("a", "c"); // either way round
    drag("d", "a");
    drag("a", "b"); // not admitted
    // Ends where there is no tile, so no link comes of it.
    drag("b", QPointF(5, 5));
    EXPECT_EQ(saved(), "c-a a-d");
    press(*exercise->checkButton);
    EXPECT_EQ(saved(), "c-a:CORRECT a-d:INCORRECT");

    // A tap takes the wrong one away, not the right one.
    const auto between = [&](const char* left, const char* right) {
        const QPointF from(tile(left).stageBox().right(), tile(left).stageBox().center().y());
        const QPointF to(tile(right).stageBox().left(), tile(right).stageBox().center().y());
        return from + (to - from) * 0.6;
    };
    stage->click(between("a", "d"));
    stage->click(between("a", "c"));
    EXPECT_EQ(saved(), "c-a:CORRECT");
}

// In a column "masculin, féminin, masculin" nobody knows which one is meant.
TEST_F(Tiles, StandForEachOtherInColumnsWhereTheyReadTheSame)
{
    // From here on c and d read the same, but the solutions still name a with c and b with d.
    auto genders = pairs().replace("<text>d</text>", "<text>c</text>");
    // The links are pairs of ids, dragged from the first to the second. Crossed links are right,
    // and so are two links to the same c. In the last case a has two links but one solution: c,
    // which the solution names, gets it although d was linked first.
    const struct {
        QStringList links;
        QString saved;
    } cases[] = {
        { { "a", "d", "b", "c" }, "d-a:CORRECT c-b:CORRECT" },
        { { "a", "c", "b", "c" }, "c-a:CORRECT c-b:CORRECT" },
        { { "a", "d", "a", "c" }, "d-a:INCORRECT c-a:CORRECT" }, // one of them for each
    };
    for (const auto& [links, expected] : cases) {
        open(genders);
        for (int at = 0; at < links.size(); at += 2)
            drag(links[at].toUtf8().constData(), links[at + 1].toUtf8().constData());
        press(*exercise->checkButton);
        EXPECT_EQ(saved(), expected);
        // A second check must come to the same result, not use up the solutions once more.
        press(*exercise->checkButton);
        EXPECT_EQ(saved(), expected);
        // The quotation mark before the word keeps a status that is already INCORRECT from being
        // changed again. The next open() restores these answers, and the tiles have to be judged
        // anew instead of taking over the false status.
        found = exercise->data().toText().replace("\"CORRECT", "\"INCORRECT");
        open(genders);
        EXPECT_EQ(saved(), expected); // whatever was said of them before
        // Otherwise the next case would begin with these answers.
        found = {};
    }

    // Elsewhere they are told apart by their places.
    int x = 0;
    // Puts the tiles at x 100, 200, 300 and 400. With places of their own, c and d are no longer
    // interchangeable, so a with d is wrong now.
    for (const QString id : { "a", "b", "c", "d" })
        genders.replace("id=\"" + id, QString("x=\"%1\" y=\"20\" id=\"").arg(x += 100) + id);
    open(genders, {});
    drag("a", "d");
    press(*exercise->checkButton);
    EXPECT_EQ(saved(), "d-a:INCORRECT");
}

TEST_F(Tiles, HaveOneLinkWhereOnlyOneIsAllowed)
{
    open(pairs(R"(single="true")"));
    drag("a", "c");
    drag("b", "d");
    // The limit holds for a, whose link to c is replaced. The link from b stays, so d has two
    // afterwards.
    drag("a", "d"); // in place of the older one
    EXPECT_EQ(saved(), "d-b d-a");
    EXPECT_TRUE(exercise->isAnswered());
    press(*exercise->resetButton);
    EXPECT_EQ(saved(), "");
    EXPECT_FALSE(exercise->isAnswered());

    drag("a", "c");
    press(*exercise->checkButton);
    // A link found right is locked, so a new one can't take its place even where only one is
    // allowed.
    drag("a", "d"); // what was right stays
    EXPECT_EQ(saved(), "c-a:CORRECT");
}

TEST_F(Tiles, KeepTheirLinksWhereverTheyAreLaidOut)
{
    open(pairs());
    drag("a", "c");
    drag("b", "c");
    press(*exercise->checkButton);
    const auto data = exercise->data();
    // Links are siblings of the tiles, and the older one comes first: c-a is right, c-b is wrong.
    // Their ends are compared in stage coordinates, from the left edge of the right tile to the
    // right edge of the left one, so a line that didn't follow its tiles would be noticed. A
    // failed assertion leaves only this function, and the text tells which call it was.
    const auto expectLinks = [&](const char* when) {
        std::vector<MatchLinkObject*> links;
        for (const auto& view : tile("a").parent()->children()) {
            if (auto* link = dynamic_cast<MatchLinkObject*>(view.get()))
                links.push_back(link);
        }
        ASSERT_EQ(links.size(), 2) << when;
        EXPECT_EQ(links[0]->status(), Feedback::Correct) << when;
        EXPECT_EQ(links[1]->status(), Feedback::Wrong) << when;
        for (const auto* link : links) {
            const auto left = link->match2().stageBox(), right = link->match1().stageBox();
            EXPECT_EQ(link->toStage(link->line().p1()), QPointF(right.left(), right.center().y())) << when;
            EXPECT_EQ(link->toStage(link->line().p2()), QPointF(left.right(), left.center().y())) << when;
        }
    };
    expectLinks("after a check");
    // Turning the stage lays the tiles out anew, and the lines have to move with them.
    stage->setStageSize({ 768, 1024 });
    stage->update();
    expectLinks("upright");

    auto taller = pairs();
    // The long text makes one tile higher, so the positions differ from those at the time the
    // links were drawn.
    taller.replace("<text>a</text>", "<text>" + QString("une longue phrase ").repeated(8) + "</text>");
    const auto file
        = runtime::XmlNode::parse("<exe><layout><title>Titre</title></layout>" + taller + "</exe>");
    exercise->setContent(*ExeParser(ExerciseDefaults(), "file:///book/").parse(file));
    exercise->setData(data); // before any tile has its place
    stage->update();
    expectLinks("the first time");
}

TEST_F(Tiles, AreJudgedWithAllTheirLinksWhenTheyAreFoundAgain)
{
    open(pairs());
    drag("a", "c");
    press(*exercise->checkButton);
    // A link drawn after the check is saved without a status. When the answers are read again it
    // is judged together with the others, and since c belongs to a, it is wrong.
    drag("b", "c"); // after the check
    const auto data = exercise->data();
    EXPECT_EQ(saved(), "c-a:CORRECT c-b");
    open(pairs());
    exercise->setData(data);
    EXPECT_EQ(saved(), "c-a:CORRECT c-b:INCORRECT");
    // The judging on reading is not an attempt of the user, so the number stays at the one check
    // made.
    EXPECT_EQ(exercise->attempts(), 1);
}

// ---- Order

TEST_F(Tiles, TakeThePlaceOfTheOneTheyAreDroppedOn)
{
    open(Steps);
    EXPECT_EQ(saved(), "a b c d");
    // The tile takes the place of the other one, and those between close up: a on c turns "a b c
    // d" into "b c a d". The same holds upwards for d on c.
    drag("a", "c");
    EXPECT_EQ(saved(), "b c a d");
    EXPECT_GT(tile("a").y(), tile("c").y());
    drag("d", "c");
    EXPECT_EQ(saved(), "b d c a");
    const auto before = tile("d").stageBox();
    drag("d", QPointF(900, 600)); // onto nothing: back
    EXPECT_EQ(tile("d").stageBox(), before);

    press(*exercise->checkButton);
    // The solution is b, d, a, c, so the first two places are right and the last two are swapped.
    EXPECT_EQ(saved(), "b:CORRECT d:CORRECT c:INCORRECT a:INCORRECT");
    // Moved tiles lose their marks, while those that were right and stayed keep theirs.
    drag("c", "a");
    EXPECT_EQ(saved(), "b:CORRECT d:CORRECT a c");
    EXPECT_TRUE(exercise->isAnswered());
    press(*exercise->resetButton);
    EXPECT_EQ(saved(), "a b c d");
    press(*exercise->checkButton); // which alone is no answer
    EXPECT_FALSE(exercise->isAnswered());
}

TEST_F(Tiles, AreAnAnswerWhereACheckFindsThemRightFromTheStart)
{
    // Copies the place from the file into the solution, so the tiles are right from the start. The
    // longer delimiter of the raw string is needed because the pattern itself contains a bracket
    // followed by a quotation mark.
    const auto right = QString(Steps).replace(
        QRegularExpression(R"re(order="(\d)" solutionOrder="\d")re"), R"(order="\1" solutionOrder="\1")");
    open(right);
    press(*exercise->solutionsButton);
    EXPECT_FALSE(exercise->isAnswered()); // the user hasn't found it
    press(*exercise->resetButton);
    press(*exercise->checkButton);
    EXPECT_TRUE(exercise->isAnswered());
    for (const auto* id : { "a", "b", "c", "d" })
        stage->click(tile(id)); // which takes its mark away
    // The marks are gone, but that the order was confirmed by a check is still remembered.
    EXPECT_EQ(saved(), "a b c d");
    EXPECT_TRUE(exercise->isAnswered());

    // This is saved with the answers as well, so a new exercise that restores them counts as
    // answered until it is reset.
    found = exercise->data();
    open(right);
    EXPECT_TRUE(exercise->isAnswered());
    press(*exercise->resetButton);
    EXPECT_FALSE(exercise->isAnswered());

    found = {};
    // A second activity beside the right order. One with nothing to fill doesn't stand in the way,
    // but an empty gap or tiles without links leave the exercise unanswered.
    const std::pair<QString, bool> others[] = {
        { "<fill></fill>", true },
        { R"(<fill><item id="gap"><solution>x</solution></item></fill>)", false },
        { pairs(), false },
    };
    for (const auto& [other, isAnswer] : others) {
        open(right + other);
        press(*exercise->checkButton);
        EXPECT_EQ(exercise->isAnswered(), isAnswer) << other.toStdString();
    }
}

// "le chat et le chien": nobody knows which "le" the file puts first.
TEST_F(Tiles, AreRightInThePlaceOfOneThatReadsTheSame)
{
    // The first pair reads b both times, once in bold. In the second the characters are escaped
    // twice, so the tag is shown as letters and not applied.
    const std::pair<const char*, const char*> cases[] = {
        { "b", "&lt;b&gt;b" }, // whatever the letters look like
        { "&amp;lt;b&amp;gt;", "&amp;lt;b&amp;gt;" },
    };
    for (const auto& [b, c] : cases) {
        // The brackets around the letter limit the replacement to the texts; the ids stay as they
        // are.
        open(QString(Steps).replace(">b<", '>' + QString(b) + '<').replace(">c<", '>' + QString(c) + '<'));
        // Gives "a c d b" and then "c d a b". The solution is "b d a c", so b and c stand in each
        // other's place, which is right because they read the same.
        drag("b", "d");
        drag("a", "d");
        press(*exercise->checkButton);
        EXPECT_EQ(saved(), "c:CORRECT d:CORRECT a:CORRECT b:CORRECT") << b;
    }
}

TEST_F(Tiles, MoveOnceHoweverOftenTheReleaseIsTold)
{
    open(Steps);
    int changes = 0;
    exercise->listen(ExerciseEvent::ANSWER_CHANGED, exercise.get(), [&] { ++changes; });
    const auto place = middle(tile("c"));
    stage->drag(middle(tile("a")), place);
    // The drag has already ended with a release. A second one at the same spot must neither move
    // the tile again nor report another change.
    stage->release(place);
    EXPECT_EQ(saved(), "b c a d");
    EXPECT_EQ(changes, 1);
}

TEST_F(Tiles, BeginEachTimeInTheOrderOfTheFile)
{
    // The replacement minds upper and lower case, so it touches the order but not solutionOrder.
    // Places that can't be read leave the tiles in the sequence of the file, and a reset goes back
    // to it.
    open(QString(Steps).replace("order=\"", "order=\"0")); // "01" is no place
    drag("a", "c");
    press(*exercise->resetButton);
    EXPECT_EQ(saved(), "a b c d");
    // The first tile has no readable place and the last one now asks for the first. With b and c
    // on 2 and 3, the place left for a is the fourth.
    open(QString(Steps).replace("order=\"1\"", "order=\"x\"").replace("order=\"4\"", "order=\"1\""));
    EXPECT_EQ(saved(), "d b c a");
}

// "Hier je suis allé" is as right as "je suis allé hier".
TEST_F(Tiles, AllFindARightPlaceWhereTheyHaveSeveral)
{
    // The places allowed for a word, counted from 1. Giving out the first free one in turn would
    // fail: allé takes 3, hier 1 and je 2, and then nothing is left for suis.
    const std::map<QString, QString> places{ { "allé", "3|4" }, { "hier", "1|4" }, { "je", "1|2" },
        { "suis", "2|3" } };
    // Has to start sorted, because the loop goes on to the next greater permutation until there is
    // none. So the words are tried in every order of the file.
    QStringList words{ "allé", "hier", "je", "suis" };
    do {
        QString items;
        // The number of items written so far, plus one, is the place at which the word begins.
        for (const auto& word : words)
            items += QString(R"(<item id="%1" order="%2" solutionOrder="%3"><text>%1</text></item>)")
                         .arg(word, QString::number(items.count("<item") + 1), places.at(word));
        open(R"(<order><group id="g" layout="vertical" x="20" w="400" stepY="10">)" + items
            + "</group></order>");
        press(*exercise->solutionsButton);

        auto shown = words;
        // Sorts by position on the stage, so the test sees what the user sees and not what is
        // stored.
        std::ranges::sort(shown, {}, [&](const QString& word) { return tile(word.toUtf8()).y(); });
        // Places have a single digit, so looking for the digit in "3|4" is enough.
        for (int place = 0; place < 4; ++place)
            EXPECT_TRUE(places.at(shown[place]).contains(QString::number(place + 1)))
                << qPrintable(words.join(' ') + ": " + shown.join(' '));
    } while (std::ranges::next_permutation(words).found);
}

TEST_F(Tiles, OfOneGroupNeverLieUnderTheNext)
{
    QString groups;
    // Both groups ask for the same x and say nothing of y, and their narrow tiles wrap into
    // several lines.
    for (const auto* id : { "a", "b" })
        groups += QString(R"(<group id="g%1" layout="vertical" x="20"><item id="%1" width="200">
            <text>%2</text></item></group>)")
                      .arg(id, QString("une longue phrase ").repeated(8));
    open("<order>" + groups + "</order>");
    // Makes sure that the tile really is high, or the next comparison would say little.
    EXPECT_GT(tile("a").height(), 80);
    EXPECT_GT(tile("b").stageBox().top(), tile("a").stageBox().bottom());
    const auto before = tile("a").stageBox();
    // A tile can only take a place in its own group, so it goes back to where it was.
    drag("a", "b"); // of another group
    EXPECT_EQ(tile("a").stageBox(), before);
}

TEST_F(Tiles, LieBesideEachOtherWhateverTheDocumentSays)
{
    const auto sentence = QString("une longue phrase ").repeated(12);
    // Long and short texts alternate under different layout names, the last of them empty. None of
    // them may let tiles overlap or run over the right edge.
    for (const auto* layout : { "block", "vertical", "fixed", "" }) {
        open(QString(R"(<order><group id="g" layout="%1" x="20" w="900" stepX="5" stepY="5">
            <item id="a"><text>%2</text></item><item id="b"><text>un</text></item>
            <item id="c"><text>%2</text></item><item id="d"><text>deux</text></item></group></order>)")
                 .arg(layout, sentence));
        exercise->setTeacherModeEnabled(true);
        // First without badges, then with them: once the report is open, both sizes of the stage
        // are tried again.
        for (const bool hasBadges : { false, true }) {
            if (hasBadges) {
                stage->update();
                press(*exercise->reportButton);
                exercise->setReportData(R"({"reportItemClass":{"a":1,"b":1,"c":1,"d":1}})");
            }
            for (const auto& size : { QSizeF(1024, 768), QSizeF(768, 1024) }) {
                stage->setStageSize(size);
                stage->update();
                // Empty at first, and an empty rectangle intersects nothing, so the first tile
                // passes.
                QRectF before;
                for (const auto* id : { "a", "b", "c", "d" }) {
                    const auto box = tile(id).stageBox();
                    EXPECT_LT(box.right(), size.width()) << layout;
                    EXPECT_FALSE(box.intersects(before)) << layout << id;
                    const auto* badge = exercise->find(QString("report_") + id);
                    EXPECT_EQ(badge != nullptr, hasBadges);
                    // Includes the badge, so the next tile may cover neither the tile before it
                    // nor its badge.
                    before = badge ? box.united(badge->stageBox()) : box;
                }
            }
        }
    }
}

TEST_F(Tiles, ScrollTheExerciseOnAtItsEdge)
{
    // Wide steps make the group higher than the visible part; the assertion below confirms that
    // there is enough to scroll.
    open(QString(Steps).replace("stepY=\"10\"", "stepY=\"200\""));
    auto& scroller = *exercise->activitiesContainer->ancestor<runtime::Scroller>();
    ASSERT_GT(scroller.mostPosition().y(), 200);
    stage->press(middle(tile("a")));
    // Ten units above the lower edge, where a held tile makes the exercise scroll on.
    const QPointF edge(100, scroller.stageBox().bottom() - 10);
    stage->move(edge);
    // The finger rests while the event loop runs, so the scrolling has to go on without further
    // moves.
    EXPECT_TRUE(QTest::qWaitFor([&] { return scroller.position() == scroller.mostPosition(); }));
    EXPECT_TRUE(tile("a").stageBox().contains(edge)); // still beneath the finger
    // The position of d is read only after the scrolling, since it has changed by then.
    stage->move(middle(tile("d")));
    stage->release(middle(tile("d")));
    EXPECT_EQ(saved(), "b c d a");
}

// ---- All

TEST_F(Tiles, AreAsLargeAsTheirPictureUnlessTheyHaveASize)
{
    const QTemporaryDir folder;
    // Four times as wide as high, the same ratio as the 240 by 60 at which it is shown below.
    QImage picture(600, 150, QImage::Format_RGB32);
    picture.fill(Qt::blue);
    ASSERT_TRUE(picture.save(folder.filePath("a.png")));
    open(R"(<drag><draggable id="a"><image>a.png</image></draggable>
            <draggable id="b" width="90" height="40"><image>a.png</image></draggable>
            <draggable id="c" width="90" height="60"><image>a.png</image>
                <text>un long texte au-dessous d’une image</text></draggable></drag>)",
        {}, "file://" + folder.path() + '/');
    // The picture may arrive later than the tile, so the layout is repeated until the height fits
    // or the time runs out. The width of 260 then consists of 240 and 20 around it.
    EXPECT_TRUE(QTest::qWaitFor([&] {
        stage->update();
        return tile("a").height() == 72; // 240 × 60 and what lies around
    }));
    EXPECT_EQ(tile("a").width(), 260);
    EXPECT_EQ(QSizeF(tile("b").width(), tile("b").height()), QSizeF(90, 40));
    // Picture and text share a height of 60. The text may not press the picture down to less than
    // 18.
    const auto& both = dynamic_cast<DragDisplay&>(tile("c")).face().children();
    EXPECT_GE(both.at(0)->height(), 18); // the picture
}

TEST_F(Tiles, KeepTheirWordsWithinTheSizeThatTheyAreGiven)
{
    // This name hides the method of the same name, which is therefore called through this below.
    const QString tile = R"(<drag><draggable id="a" x="200" y="200" width="%1" height="%2">
        <text>%3</text></draggable></drag>)";
    for (const auto& size : { QSize(120, 24), QSize(90, 44), QSize(60, 60), QSize(30, 24) }) {
        open(tile.arg(QString::number(size.width()), QString::number(size.height()), "éruption volcanique"));
        // Rounded outwards to whole pixels, so that the edges of the tile are covered too when it
        // is painted over.
        const auto box = this->tile("a").stageBox().toAlignedRect();
        auto written = stage->snapshot();
        open(tile.arg(QString::number(size.width()), QString::number(size.height()), "a"));
        auto plain = stage->snapshot();
        // Shows that the text changes the picture at all; otherwise the comparison after painting
        // over would prove nothing.
        EXPECT_NE(written, plain);
        // With the tile white in both pictures, only letters outside its box could still make a
        // difference.
        for (auto* picture : { &written, &plain })
            QPainter(picture).fillRect(box, Qt::white);
        EXPECT_EQ(written, plain) << size.width();
    }
}

TEST_F(Tiles, KeepOnlyWhatTheUserHasDone)
{
    const struct {
        QString activity;
        const char *from, *to;
        QString own;
    } cases[] = { { pairs(), "a", "c", "c-a" }, { Steps, "a", "c", "b c a d" } };
    for (const auto& [activity, from, to, own] : cases) {
        open(activity);
        drag(from, to);
        stage->click(*exercise->solutionsButton);
        press(*exercise->solutionsButton); // once more, before it has gone
        // The solutions on the screen must not get into what is saved, neither while they are
        // shown nor after going back to the answers.
        EXPECT_EQ(saved(), own);
        press(*exercise->answersButton);
        EXPECT_EQ(saved(), own);

        const auto data = exercise->data();
        open(activity);
        exercise->setData(data);
        stage->update();
        EXPECT_EQ(saved(), own);
        // Adds a link in the one exercise and moves a tile in the other, so both restored
        // exercises still take input.
        drag("b", "d");
        EXPECT_NE(saved(), own); // goes on where it was left
    }
}

TEST_F(Tiles, LetTheFingerScrollWhenTheyAreLocked)
{
    // One attempt is allowed, so the check ends the exercise and locks the tiles. The wide steps
    // leave something to scroll.
    open(QString(Steps).replace("stepY=\"10\"", "stepY=\"200\""), "<layout/><attempts>1</attempts>");
    press(*exercise->checkButton);
    const auto before = tile("a").stageBox();
    drag("a", QPointF(100, 100));
    EXPECT_EQ(saved(), "a:INCORRECT b:INCORRECT c:INCORRECT d:INCORRECT");
    // The tile has gone up with the page that the finger pulled, while the order above stayed the
    // same.
    EXPECT_LT(tile("a").stageBox().y(), before.y());
}

TEST_F(Tiles, StayInTheFingerWhenTheHandTouchesTheScreen)
{
    open(pairs());
    stage->press(middle(tile("a")));
    stage->move(middle(tile("b")));
    // A second touch in the middle of the drag may not take the tile from the finger. The places
    // of c are read afterwards, so the test doesn't depend on what the pinch did to the view.
    stage->pinch({ 600, 600 }, 1.1, { 5, 5 });
    stage->move(middle(tile("c")));
    stage->release(middle(tile("c")));
    EXPECT_EQ(saved(), "c-a");
}

TEST_F(Tiles, AreLetGoWhenTheExerciseGoes)
{
    const char* const Target = R"(<drag><draggable id="a"><text>a</text></draggable>
        <target id="c" x="200" y="200"/></drag>)";
    // One exercise of a kind: links, order and a target. In all three the drag goes from a to c.
    for (const auto& activity : { pairs(), QString(Steps), QString(Target) }) {
        open(activity);
        const auto before = exercise->data();
        const auto place = middle(tile("c"));
        stage->press(middle(tile("a")));
        stage->move(place);
        // Taken out in the middle of the drag, so the release comes when the exercise is no longer
        // on the stage. It must not count as a drop.
        exercise->removeFromParent();
        stage->release(place);
        stage->content().add(exercise);
        stage->update();
        EXPECT_EQ(exercise->data(), before);
        // Back on the stage, a new drag has to work, so nothing of the interrupted one may be left
        // over.
        drag("a", "c");
        EXPECT_NE(exercise->data(), before);
    }
}

TEST_F(Tiles, AreFoundAsTheyWereChecked)
{
    for (const auto& activity : { pairs(), QString(Steps) }) {
        open(activity);
        drag("a", "c");
        // A second link to c in the one exercise; in the other "b c a d" becomes "c b a d". Both
        // hold something wrong when they are checked.
        drag("b", "c");
        press(*exercise->checkButton);
        const auto data = exercise->data();
        open(activity);
        exercise->setData(data);
        stage->update();
        // Compares the whole text, so marks and attempts have to come back along with the answers.
        EXPECT_EQ(exercise->data(), data);
        // Answers that fit neither exercise: a link with one unknown end, an unknown tile and a
        // number in place of a record. They are to be passed over, which leaves no links or the
        // order of the beginning.
        exercise->setData(R"({"activitesData":[{"activity":"matchActivity","data":[{"match1":"x"}]},
            {"activity":"orderActivity","data":[{"id":"x"},7]}]})");
        EXPECT_TRUE(saved() == "" || saved() == "a b c d");
    }
}
