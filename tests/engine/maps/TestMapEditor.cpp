/*
 * Drives the map editor as a user does, with clicks, drags and typing on a stage, and then reads
 * the result from the data of the sheet or from what the engine has stored. A new map is made
 * first, which opens the window, and a document may then be loaded in its place. Nodes are 160 x
 * 60 unless they say otherwise, so one at 200, 150 is clicked in its middle at 280, 180. A first
 * click selects a node and the next one types its title, which is why many steps begin by
 * selecting nothing. The platform, the file dialog and the frame clock are shared, so tests that
 * replace or hold them let go of them at the end.
 */
#include "MapTest.h"

#include "engine/events/Answerable.h"
#include "engine/requests/MapListRequest.h"
#include "reader/Asker.h"
#include "runtime/system/FileDialog.h"
#include "runtime/system/PlatformInfo.h"

#include <QGuiApplication>
#include <QPaintEngine>
#include <QStyleHints>

namespace engine::maps {
namespace {

using namespace runtime;

// A node of a document, with whatever else it says.
QString node(const QString& id, int x, int y, const QString& more = {})
{
    // The first arg fills both places of %1, the id and the end of the title, by which the tests
    // find the node.
    return QString("<item><id>%1</id><title>Nœud %1</title><x>%2</x><y>%3</y>%4</item>")
        .arg(id)
        .arg(x)
        .arg(y)
        .arg(more);
}

TEST_F(MapTest, KeepsWhatWasMade)
{
    newMap();
    addNode(Shape::Rectangle, 200, 150);
    addNode(Shape::Rhomb, 400, 400);
    stage->click(at(480, 430)); // selected already: its title is typed
    stage->click(at(480, 430));
    stage->type("Volcans");
    // A click on empty paper ends the typing. The next one then selects the first node, from which
    // the link is drawn.
    stage->click(at(900, 600));
    stage->click(at(240, 180));
    drawLink(at(480, 430));
    stage->type("cause"); // into the new link

    const auto made = sheet().getData();
    ASSERT_EQ(made.items.size(), 2u);
    EXPECT_EQ(made.items[0].title, "Titre");
    EXPECT_EQ(made.items[1].title, "Volcans") << "the default title gives way to the first word";
    EXPECT_EQ(made.items[1].shape, Shape::Rhomb);
    ASSERT_EQ(made.links.size(), 1u);
    EXPECT_EQ(made.links[0].label, "cause");
    // The middle of the first node: 200 + 80, 150 + 30. Links are stored by the middles of their
    // nodes, not by the edge where the line is seen to end.
    EXPECT_EQ(made.links[0].startPoint, QPointF(280, 180));

    press("closeButton");
    press("Nouvelle carte mentale"); // its row in the list
    auto found = sheet().getData();
    // Storing has given the map a number. It is set back to the earlier id, so that all the rest
    // can be compared as text.
    EXPECT_GT(found.id.toInt(), 0);
    found.id = made.id;
    EXPECT_EQ(found.getXml()->write().toStdString(), made.getXml()->write().toStdString());
}

TEST_F(MapTest, FingersThatSlipTapAndOthersMove)
{
    newMap();
    open(node("a", 200, 150));
    // A way of 4, 4 is about 5.7 long and still a tap, while 9 along one axis is a move. The limit
    // lies between them.
    const std::pair<QPointF, bool> ways[] = { { { 4, 4 }, false }, { { 40, 0 }, true }, { { 0, 9 }, true } };
    for (const auto& [way, isMove] : ways) {
        changes = 0;
        // Read again in each round, since the moves add up: after the second one the node lies at
        // 240, 150 and is seized at 320, 180.
        const auto before = sheet().getData().items[0];
        drag(at(before.x + 80, before.y + 30), at(before.x + 80, before.y + 30) + way);
        const auto after = sheet().getData().items[0];
        EXPECT_EQ(QPointF(after.x - before.x, after.y - before.y), isMove ? way : QPointF()) << way.x();
        // A tap selects the node; a move leaves it unselected and counts as a single change,
        // however many steps the finger takes.
        EXPECT_EQ(sheet().selected() != nullptr, !isMove);
        EXPECT_EQ(changes, isMove ? 1 : 0);
        // Were it still selected, the next press would fall on a selected node and mean something
        // else.
        sheet().select(nullptr);
    }
}

// A smaller window would spoil it for good.
TEST_F(MapTest, ShowsAllOfAMapAndChangesNothingInIt)
{
    newMap();
    const QString items = node("a", -40, 20) + node("b", 1800, 1500)
        + node("c", 90, 5,
            "<title>Une idée qui est bien plus longue que sa boîte ne le prévoit, sur quatre lignes au "
            "moins, et encore un peu</title>");
    for (const QSizeF window : { QSizeF(1024, 768), QSizeF(768, 1024), QSizeF(400, 300) }) {
        stage->setStageSize(window);
        // Loaded again for each window, so that no round starts from what an earlier one left.
        open(items);
        for (const auto* id : { "a", "b", "c" }) {
            const auto* shown = sheet().find(QString(id) == "c" ? "Nœud c" : "Nœud " + QString(id));
            // One pixel of slack on each side, for rounding.
            EXPECT_TRUE(shown && sheet().stageBox().adjusted(-1, -1, 1, 1).contains(shown->stageBox())) << id;
        }
        // Fitting a map into a window concerns its display alone. Heights and places in the data
        // stay, even the -40 that lies off the paper, and no change is reported that would have
        // the map stored.
        EXPECT_EQ(sheet().getData().items[2].height, 60) << "as it was read, however high it is shown";
        EXPECT_EQ(sheet().getData().items[0].x, -40);
        EXPECT_EQ(changes, 0);
    }
}

// Texts of 12 pixels would be a millimetre high there.
TEST_F(MapTest, GrowsOnDenseScreens)
{
    // Android counts 160 dots per inch as a scale of 1, so 320 gives 2. The window of 2048 x 1536
    // then has the room of one of 1024 x 768.
    PlatformInfo::replace(PlatformInfo{ .system = System::Android, .density = 320 });
    stage->setStageSize({ 2048, 1536 });
    newMap();
    open(node("a", 200, 150));
    EXPECT_EQ(sheet().paperScale(), 2);
    PlatformInfo::replace(std::nullopt);
}

// The panel stands where there is room, on whatever side that is.
TEST_F(MapTest, WhatIsChangedStaysInSight)
{
    newMap();
    for (const QSizeF window : { QSizeF(1024, 768), QSizeF(768, 1024) }) {
        stage->setStageSize(window);
        press("collapseButton"); // the drawer is open in the wide one
        for (const QPointF place :
            { QPointF(20, 20), QPointF(250, 20), QPointF(250, 300), QPointF(20, 600) }) {
            open(node("a", int(place.x()), int(place.y())));
            stage->click(at(place.x() + 80, place.y() + 30));
            // The panel grows, and then the node.
            for (const auto& [button, way] :
                { std::pair{ "colorPicker", QPointF() }, std::pair{ "resizer", QPointF(30, 40) } }) {
                // Looked up in each step, because the step before may have moved the panel and its
                // buttons. With an empty way the drag is a mere press, which is enough for the
                // colours.
                const auto from = see(button).stageBox().center();
                drag(from, from + way);
                // The panel is reached through its handle, whose parent it is.
                const auto panel = see("dragElement").parent()->stageBox();
                // It must lie wholly on the sheet and cover neither the node it belongs to nor the
                // drawer of resources.
                EXPECT_TRUE(sheet().stageBox().contains(panel));
                EXPECT_FALSE(panel.intersects(see("Nœud a").stageBox())) << place.x() << ' ' << place.y();
                EXPECT_FALSE(panel.intersects(see("resourcesPanel").stageBox()))
                    << place.x() << ' ' << place.y();
            }
        }
    }
}

TEST_F(MapTest, LinksJoinTwoNodesOnce)
{
    newMap();
    open(node("a", 200, 150) + node("b", 500, 300));
    const auto from = [this](double x, double y, QPointF to, Qt::KeyboardModifiers modifiers = {}) {
        // Selecting nothing first makes the click select. On a node that is selected already it
        // would open the title.
        sheet().select(nullptr);
        stage->click(at(x, y));
        drawLink(to, modifiers);
        return sheet().getData();
    };
    EXPECT_EQ(from(280, 180, at(280, 180)).links.size(), 0u) << "with itself";
    EXPECT_EQ(from(280, 180, at(700, 600)).links.size(), 0u) << "with the paper";
    EXPECT_EQ(from(280, 180, at(580, 330)).links.size(), 1u);
    // A link has no direction here: from b to a is the one from a to b, so the count stays at 1.
    EXPECT_EQ(from(580, 330, at(280, 180)).links.size(), 1u) << "the other way round";

    // With Ctrl, a drop on empty paper copies the node the link comes from and joins the two,
    // which makes 3 nodes and 2 links.
    const auto copied = from(280, 180, at(300, 500), Qt::ControlModifier);
    ASSERT_EQ(copied.items.size(), 3u);
    EXPECT_EQ(copied.items[2].title, "Nœud a");
    EXPECT_EQ(copied.links.size(), 2u);

    sheet().select(nullptr);
    stage->click(at(380, 530)); // the copy
    stage->click(at(380, 530)); // its title is typed
    // The handle also works while a title is being typed.
    drawLink(at(580, 330));
    EXPECT_EQ(sheet().getData().links.size(), 3u);

    sheet().select(nullptr);
    stage->click(at(280, 180));
    press("deleteBtn");
    EXPECT_EQ(sheet().getData().items.size(), 2u);
    // Of the links a-b, a-copy and copy-b the first two end at the deleted node, and the last one
    // stays.
    EXPECT_EQ(sheet().getData().links.size(), 1u) << "its links go with it";
}

// The first tap selects, and brings the bin beneath the finger.
TEST_F(MapTest, ADoubleTapDeletesNothing)
{
    auto& clock = FrameClock::instance();
    // Two taps less than 400 ms apart can be a double tap. The clock is held, so time passes only
    // by the steps below and the pauses are exact.
    QGuiApplication::styleHints()->setMouseDoubleClickInterval(400);
    clock.hold();
    newMap();
    open(node("a", 200, 150) + node("b", 350, 300) + node("c", 700, 500));
    stage->click(at(280, 180));
    drawLink(at(430, 330));
    // The link is selected once it is drawn, and its bin lies over its name. The place is noted
    // now, for the taps on the name.
    const auto name = see("deleteBtn").stageBox().center(); // which it covers
    // The first lies 3 units inside the corner of node a, the bin 5 units outside it. A finger can
    // slip from one to the other, about 11 units, but not from the middle, some 90 units away.
    const QPointF corner = at(203, 153), bin = at(195, 145), middle = at(280, 180), other = at(703, 503);

    // Expected are the number of nodes and then the label of each link. The cases share one map,
    // so their order matters: the first one writes the label, and those that really delete come
    // last. Within 400 ms and close by, the second tap spares the node; after 500 ms, or from
    // farther off, it deletes. The last case takes node a and its link along, which leaves "1".
    const std::tuple<const char*, QPointF, QPointF, int, QString> cases[] = {
        { "on a name, which can then be written", name, name, 200, "3 cause" },
        { "in a corner", corner, corner, 200, "3 cause" },
        { "with a finger that slips", corner, bin, 390, "3 cause" },
        { "who has seen the bin", other, other, 500, "2 cause" },
        { "who comes from the middle", middle, bin, 100, "1" },
    };
    for (const auto& [what, first, second, pause, expected] : cases) {
        sheet().select(nullptr);
        // Longer than the interval, so the first tap of a case isn't taken for the second one of
        // the case before.
        clock.step(std::chrono::seconds(1));
        stage->click(first);
        clock.step(std::chrono::milliseconds(pause));
        stage->click(second);
        // Goes into whatever field the second tap has opened. Titles aren't compared, so only a
        // label can show it.
        stage->type("cause");
        const auto map = sheet().getData();
        auto left = QString::number(map.items.size());
        for (const auto& link : map.links)
            left += ' ' + link.label;
        EXPECT_EQ(left, expected) << what;
    }
    clock.release();
}

// Its number is another one after an update, and in every other book.
TEST_F(MapTest, NodesTellTheirResourceByItsCode)
{
    newMap();
    const auto media = [](const QString& fields) {
        return "<media>" + fields + "</media>";
    };
    // Three ways to name a resource: a wrong number with a known code, a number alone, and a valid
    // number with a code this book doesn't have.
    open(node("a", 100, 100, media("<id>999999</id><code>volcan-image</code>"))
        + node("b", 300, 100, media("<id>" + idOf("zoom-foyer").toText() + "</id>"))
        + node("c", 500, 100, media("<id>" + idOf("zoom-foyer").toText() + "</id><code>autre-livre</code>")));
    // The resources are looked up while the event loop runs, so the data is read only once the
    // sheet says it is ready.
    ASSERT_TRUE(QTest::qWaitFor([this] { return sheet().isReady(); }));
    const auto map = sheet().getData();
    // The code decides and the number is corrected after it. Where the code is missing, it is
    // filled in from the number.
    EXPECT_EQ(map.items[0].media.id, idOf("volcan-image").toText());
    EXPECT_EQ(map.items[1].media.code, "zoom-foyer");
    EXPECT_EQ(map.items[2].media.code, "autre-livre") << "it is kept for the book that has it";

    dropResource("carte-courants", at(150, 400));
    EXPECT_EQ(sheet().getData().items[3].title, "Une ressource") << "without its markup";
    EXPECT_EQ(sheet().getData().items[3].media.code, "carte-courants");
}

TEST_F(MapTest, AnEmptiedTitleIsReplacedByTheNextWord)
{
    newMap();
    open(node("a", 200, 150));
    stage->click(at(280, 180));
    stage->click(at(280, 180));
    dynamic_cast<TextInput&>(see("titleTf")).selectAll();
    key(Qt::Key_Backspace);
    // The field is empty, but the data holds the default title, so a map stored at this moment has
    // no nameless node.
    EXPECT_EQ(sheet().getData().items[0].title, "Titre");
    // Letters still being composed count in the data at once. When the composition is withdrawn,
    // the default title is back.
    compose("Neu");
    EXPECT_EQ(sheet().getData().items[0].title, "Neu");
    compose({});
    EXPECT_EQ(sheet().getData().items[0].title, "Titre");
    stage->type("Neuf");
    // The word takes the place of the default title and isn't added to it, which would give
    // "TitreNeuf".
    EXPECT_EQ(sheet().getData().items[0].title, "Neuf");
    // Shift and Enter break the line. The plain Enter at the end of the next text closes the field
    // and leaves no line break in the title.
    key(Qt::Key_Return, Qt::ShiftModifier);
    stage->type("deux\n");
    EXPECT_EQ(sheet().getData().items[0].title, "Neuf\ndeux");
    EXPECT_TRUE(sheet().selected()) << "Enter ends the typing alone";
}

TEST_F(MapTest, ATitleThatIsOnlyTappedStaysAsItIs)
{
    newMap();
    // The title has a no-break space. Qt's text documents give it back as an ordinary space in
    // plain text, so a title that is merely read back from such a field could change unnoticed.
    open(node("a", 200, 150).replace("Nœud a", "Pourquoi\u00a0?"));
    stage->click(at(280, 180));
    stage->click(at(280, 180));
    // The field has to be open here, or leaving it would prove nothing.
    see("titleTf");
    stage->click(at(900, 600));
    EXPECT_EQ(sheet().getData().items[0].title, "Pourquoi\u00a0?");
    EXPECT_EQ(changes, 0);
}

TEST_F(MapTest, LinksFollowTheirNodes)
{
    newMap();
    open(node("a", 200, 150) + node("b", 600, 400));
    stage->click(at(280, 180));
    drawLink(at(680, 430));
    // The acts build on one another: the first moves the middle of the node from 280, 180 to 330,
    // 200, where the next two click.
    const std::pair<const char*, std::function<void()>> acts[] = {
        { "moved",
            [this] {
                sheet().select(nullptr);
                drag(at(280, 180), at(330, 200));
            } },
        { "grown",
            [this] {
                stage->click(at(330, 200));
                stage->click(at(330, 200));
                stage->type("Une idée bien plus longue que sa boîte ne le prévoit");
            } },
        { "resized",
            [this] {
                sheet().select(nullptr);
                stage->click(at(330, 200));
                drag(see("resizer").stageBox().center(), at(500, 350));
            } },
    };
    auto before = sheet().getData().links.at(0).startPoint;
    for (const auto& [name, act] : acts) {
        act();
        const auto map = sheet().getData();
        // The start of the link must be the middle of the node in the same data, also after the
        // size has changed.
        EXPECT_EQ(map.links[0].startPoint, map.items[0].area().center()) << name;
        // Exchange hands out the start from before the act and keeps the new one for the next
        // round. An act that moved nothing would fail here, though the line above held.
        EXPECT_NE(std::exchange(before, map.links[0].startPoint), map.links[0].startPoint) << name;
    }
}

// Also where it is shown smaller, and fingers come to stand between the units.
TEST_F(MapTest, NodesRestOnWholeUnitsOfThePaper)
{
    newMap();
    // The second node lies so far out that the map is shown smaller, and a pixel is then no whole
    // unit.
    open(node("a", 200, 150) + node("b", 1500, 1100));
    const auto paper = sheet().paperArea();
    const auto resize = [this](QPointF way) {
        const auto from = see("resizer").stageBox().center();
        drag(from, from + way);
        return sheet().getData().items[0].area();
    };
    // True if rounding the area to integers changes none of its numbers.
    const auto isWhole = [](const QRectF& area) {
        return area == QRectF(area.toRect());
    };

    drag(at(280, 180), at(280, 180) + QPointF(31, 17));
    const auto moved = sheet().getData().items[0].area();
    // The node began at 200. More than 220 shows that it was really moved and not just left on its
    // whole number.
    EXPECT_TRUE(isWhole(moved) && moved.x() > 220) << moved.x();
    stage->click(at(moved.center().x(), moved.center().y()));
    const auto resized = resize({ 31, 17 });
    EXPECT_TRUE(isWhole(resized) && resized.width() > moved.width()) << resized.width();
    // Pulled far beyond the edge, the node stops growing at the paper, first in width and then in
    // height.
    EXPECT_TRUE(paper.contains(resize({ 5000, 0 })));
    EXPECT_TRUE(paper.contains(resize({ 0, 5000 })));
}

// ---- The list

class MapList : public MapTest {
protected:
    void SetUp() override
    {
        MapTest::SetUp();
        const auto asker = engine().make<tests::Asker>();
        // Stored before the editor opens, so the list has its 20 rows from the start.
        for (int map = 1; map <= 20; ++map)
            asker->ask(BookApplicationEvent::ADD_RESOURCE,
                Value::object({ { "title", QString("Carte %1").arg(map) },
                    { "content", "<map_data><items/></map_data>" }, { "resource_type", "cmap" },
                    { "learning_type", "cmap" } }));
        openEditor();
    }
    List& list() { return dynamic_cast<List&>(see("mapsList")); }
    bool showsLast()
    {
        // Rows are laid out by the update; without it the list would be judged by its state before
        // the last press.
        stage->update();
        const auto row = list().rowAt(list().count() - 1);
        // There may be no view for a row that is out of sight, which counts as not shown. The
        // pixel around the list allows for rounding.
        return row && list().stageBox().adjusted(-1, -1, 1, 1).contains(row->stageBox());
    }
};

TEST_F(MapList, ShowsWhatIsNew)
{
    // Twenty rows are too many for the list, so the last one is seen only after scrolling.
    EXPECT_FALSE(showsLast());
    press("copyButton");
    EXPECT_EQ(list().count(), 21);
    EXPECT_TRUE(showsLast());

    dynamic_cast<TextInput&>(see("searchTxt")).takeFocus();
    // Capitals and extra spaces don't matter in the search: this finds "Carte 20".
    stage->type(" carte  20 ");
    EXPECT_EQ(list().count(), 1);
    press("newMapBtn");
    press("closeButton");
    // 20 maps, the copy and the new one. The search would have hidden the new title, so it must be
    // gone for the count to be 22.
    EXPECT_EQ(list().count(), 22) << "the new one has another title";
    EXPECT_TRUE(showsLast());
}

TEST_F(MapList, TakesADoubleTapForOne)
{
    auto& clock = FrameClock::instance();
    QGuiApplication::styleHints()->setMouseDoubleClickInterval(400);
    clock.hold();
    const auto& copy = see("copyButton");
    // Worked out once, before the list changes, because a second tap hits the same spot and not
    // the same button.
    const auto place = copy.toStage(copy.box().center());
    for (int copies = 1; copies <= 2; ++copies) {
        stage->click(place);
        stage->update(); // the list shows the copy, and another row lies there
        // No time has passed on the held clock, so this is the second half of a double tap and
        // must not copy again.
        stage->click(place);
        EXPECT_EQ(list().count(), 20 + copies);
        clock.step(std::chrono::seconds(1));
    }

    press("newMapBtn");
    press("closeButton");
    // The first press closes the map, and the list then has a close button of its own. Pressed in
    // the same moment it does nothing; a second later it closes the window.
    press("closeButton");
    EXPECT_TRUE(factory.mediator()->view()) << "on the list";
    clock.step(std::chrono::seconds(1));
    press("closeButton");
    EXPECT_FALSE(factory.mediator()->view());
    clock.release();
}

// ---- Kept

class MapRoads : public MapTest {
protected:
    // The titles of the maps that are stored, and how many nodes the last one has.
    std::string stored()
    {
        // Asked from the engine and not from the editor, so it tells what is really stored. Two
        // maps, the last with one node, give ["A","B"]1, and without maps the result is []0.
        const auto maps = run<MapListRequest>(Value::object({ { "cmd", "CMD_MAPS_LIST" } }))["listData"];
        const auto last = maps.at(maps.size() - 1)["content"].toText();
        return column(maps, "title") + std::to_string(last.count("<item>"));
    }
};

TEST_F(MapRoads, StoreTheMap)
{
    // A way to leave a map, and whether the map is still open afterwards.
    struct Road {
        const char* name;
        std::function<void()> leave;
        bool staysOpen;
    };
    // The second road waits in real time for the map to be stored without any press.
    const Road roads[] = {
        { "its close button", [this] { press("closeButton"); }, false },
        { "some seconds", [] { QTest::qWait(3200); }, true },
        { "the resources panel",
            [this] {
                press("collapseButton");
                press("newResourceBtn");
            },
            true },
        { "the tool asked for again, or the end of the book", [this] { factory.mediator()->close(); },
            false },
    };
    // The titles stored so far, without the number of nodes behind them.
    std::string before = "[]";
    for (const auto& [name, leave, staysOpen] : roads) {
        newMap();
        sheet().rename(name);
        addNode(Shape::Ellipse, 400, 300);
        leave();
        const auto after = stored();
        // The closing bracket is taken off and the new title added, after a comma unless the list
        // was empty: [] becomes ["its close button"]1, and next ["its close button","some
        // seconds"]1.
        EXPECT_EQ(
            after, before.substr(0, before.size() - 1) + (before.size() > 2 ? ",\"" : "\"") + name + "\"]1");
        // Drops the number of nodes. It has one digit, since each of these maps has one node.
        before = after.substr(0, after.size() - 1);
        // The view is asked first, because there is no desk to ask once the window is closed.
        EXPECT_EQ(factory.mediator()->view() && desk().isOpen(), staysOpen) << name;
        factory.mediator()->close();
        EXPECT_EQ(stored(), after) << "what is stored already isn't stored again";
    }
}

TEST_F(MapRoads, LeadBackToWhereAMapWasOpened)
{
    newMap();
    press("closeButton");
    EXPECT_TRUE(factory.mediator()->view()) << "on the list";
    const auto map = run<MapListRequest>(Value::object({ { "cmd", "CMD_MAPS_LIST" } }))["listData"].at(0);
    // The window must be closed before it can be opened in the other way, straight on one map.
    factory.mediator()->close();

    openEditor(Value::object({ { "resource_id", map["id"] } })); // from a page
    EXPECT_EQ(sheet().id(), map["id"].toText());
    // Opened by its id, the map has no list to go back to, so its close button ends the whole
    // window.
    press("closeButton");
    EXPECT_FALSE(factory.mediator()->view());
}

TEST_F(MapRoads, EndWithAMapThatIsDeletedInThePanel)
{
    newMap();
    addNode(Shape::Ellipse, 400, 300);
    press("collapseButton");
    // Going to the panel stores the map, which gives it the id that is removed below.
    press("newResourceBtn");
    // While the map still exists, the same call must leave it open.
    factory.mediator()->refreshHint();
    EXPECT_TRUE(desk().isOpen());
    engine().make<tests::Asker>()->ask(
        BookApplicationEvent::REMOVE_RESOURCE, Value::object({ { "id", sheet().id().toInt() } }));
    factory.mediator()->refreshHint(); // as the panel does
    EXPECT_FALSE(desk().isOpen());
    factory.mediator()->close();
    // Closing must not store the map again, or the deleted one would be back.
    EXPECT_EQ(stored(), "[]0");
}

TEST_F(MapRoads, LeaveAnUnreadableMapAsItIs)
{
    const auto asker = engine().make<tests::Asker>();
    // The content breaks off in the middle and can't be parsed. The id is kept to ask for exactly
    // this map at the end.
    const auto id = asker->ask(BookApplicationEvent::ADD_RESOURCE,
        Value::object({ { "title", "Abîmée" }, { "content", "<map_data><items>" },
            { "resource_type", "cmap" }, { "learning_type", "cmap" } }));
    openEditor();
    press("Abîmée");
    click(*stage->find("confirmButton")); // it says so
    EXPECT_TRUE(desk().isOpen());
    // What is open now is a new map, not the damaged one. Under its own name it is stored as a
    // second entry.
    sheet().rename("Neuve");
    press("closeButton");
    EXPECT_EQ(stored(), R"(["Abîmée","Neuve"]0)");
    // The broken text is still there, letter for letter, and wasn't overwritten by the empty map.
    EXPECT_EQ(asker->ask(BookApplicationEvent::RESOURCE_REQUEST, Value::object({ { "resource", id } }))
                  .at(0)["content"],
        "<map_data><items>");
}

// On the road that ends no typing by a press.
TEST_F(MapRoads, KeepLettersThatAreStillComposed)
{
    newMap();
    open(node("a", 200, 150) + node("b", 200, 400));
    for (const auto* field : { "titleTf", "labelTxt" }) {
        if (QString(field) == "titleTf") {
            stage->click(at(280, 180));
            stage->click(at(280, 180));
        } else {
            // Node a is still selected from the first round, so the link can start from it.
            drawLink(at(280, 430));
        }
        see(field);
        compose("été");
        // The focus goes while the letters are still in composition: no key and no click has
        // confirmed them.
        stage->setFocus(nullptr);
    }
    EXPECT_TRUE(sheet().getData().items[0].title.endsWith("été"));
    EXPECT_EQ(sheet().getData().links.at(0).label, "été");
}

TEST_F(MapRoads, WhatCantBeStoredStaysOpen)
{
    newMap();
    // Captured by reference below, so that storing can be allowed again later in the test.
    bool isFull = true;
    engine().listen(BookApplicationEvent::ADD_RESOURCE, stage.get(),
        [&isFull](Event& question) {
            if (!isFull)
                return;
            // As a capturing listener this one gets the question first. It keeps it from the
            // others and answers with null, which the editor has to take for a failure.
            question.stopImmediatePropagation();
            Answerable::askerOf(question).take(question.info(), nullptr);
        },
        { .capture = true });
    addNode(Shape::Ellipse, 400, 300);
    press("closeButton"); // the engine says what happens
    EXPECT_TRUE(desk().isOpen());
    press("closeButton");
    // Each failed attempt leaves the map open, so its node isn't lost and can be stored once there
    // is room.
    EXPECT_TRUE(desk().isOpen());
    click(*stage->find("confirmButton")); // it says it again
    isFull = false;
    press("closeButton");
    EXPECT_FALSE(desk().isOpen());
    EXPECT_EQ(stored(), R"(["Nouvelle carte mentale"]1)");
}

// ---- The PDF

class AnsweredDialog : public FileDialog {
public:
    // The proposed name goes into a string of the caller, which has to exist for as long as the
    // dialog may be asked.
    AnsweredDialog(QString file, QString& proposed)
        : _file(std::move(file))
        , _proposed(proposed)
    {
    }

protected:
    void ask(Purpose, const QString& name, const Chosen& chosen) override
    {
        _proposed = name;
        // Answers within the call, so the proposed name can be compared right after the press.
        chosen(_file);
    }

private:
    QString _file;
    QString& _proposed;
};

TEST_F(MapTest, IsExported)
{
    const QString place = path("carte.pdf");
    // The title, the chosen file and the name that must be proposed. Of "../x" the dots go and the
    // slash becomes a dash, so no title leads into another folder. An empty title gives the
    // default one, and that case also writes to folders that aren't there yet.
    const std::tuple<QString, QString, QString> cases[] = {
        { "Les séismes", place, "Les séismes.pdf" },
        { "../x", place, "-x.pdf" },
        { "", path("nowhere/else/carte.pdf"), "Nouvelle carte mentale.pdf" },
    };
    newMap();
    open(node("a", 100, 100, "<media><id>1</id><code>volcan-image</code></media>"));
    for (const auto& [name, file, proposal] : cases) {
        // A file from the case before would pass for this one's.
        QFile::remove(file);
        sheet().rename(name);
        QString proposed;
        FileDialog::replace(std::make_unique<AnsweredDialog>(file, proposed));
        press("exportPdfBtn");
        // While the export runs, the window can't be closed under it. Below, it can be closed and
        // the sheet edited again.
        EXPECT_FALSE(window<MapsView>().closeButton->isEnabled());
        ASSERT_TRUE(QTest::qWaitFor([this] { return desk().find("confirmBtn"); }));
        press("confirmBtn");
        EXPECT_EQ(proposed, proposal);
        EXPECT_TRUE(window<MapsView>().closeButton->isEnabled());
        EXPECT_TRUE(sheet().isEditable());
        QFile written(file);
        // These five characters begin a PDF file, so more than an empty file was written.
        EXPECT_TRUE(written.open(QIODevice::ReadOnly) && written.read(5) == "%PDF-") << file.toStdString();
        EXPECT_TRUE(written.permissions() & QFile::ReadOther);
    }
    FileDialog::replace();
}

TEST_F(MapTest, FillsThePageFromAnUprightTablet)
{
    // Draws nothing, but notes how large the paper is while it is painted into a PDF. Painting on
    // the screen is passed over.
    struct Probe : View {
        void draw(QPainter& painter) override
        {
            if (painter.paintEngine()->type() == QPaintEngine::Pdf)
                printed = parent()->size();
        }
        QSizeF printed;
    };
    newMap();
    open(node("a", 100, 100));
    stage->setStageSize({ 800, 1200 });
    stage->update();
    // Kept to see that the paper returns to this size after the export.
    const auto seen = sheet().paper().size();
    const auto probe = sheet().paper().make<Probe>();
    press("exportPdfBtn");
    ASSERT_TRUE(QTest::qWaitFor([this] { return desk().find("confirmBtn"); }));
    // The window is upright, yet the paper was more than 1.4 times as wide as high when it was
    // printed: it is laid out for the page and not copied from the screen.
    EXPECT_GT(probe->printed.width(), 1.4 * probe->printed.height());
    stage->update();
    EXPECT_EQ(sheet().paper().size(), seen);
    // The layout for the page must not move the nodes in the data.
    EXPECT_EQ(sheet().getData().items[0].area().topLeft(), QPointF(100, 100));
}

TEST_F(MapTest, LetsGoOfItsPhotographsWhenItIsClosed)
{
    newMap();
    open(node("a", 100, 100, "<media><id>1</id><code>volcan-image</code></media>"));
    // A weak pointer doesn't keep the view alive, so it expires as soon as nothing else holds the
    // node and its photograph.
    const std::weak_ptr<View> photo = sheet().find("Nœud a")->self<View>();
    desk().closeWorkSpace();
    stage->update();
    EXPECT_TRUE(photo.expired());
}

TEST_F(MapTest, IsGivenToAnotherApplicationWhereNobodyChoosesAPlace)
{
    newMap();
    sheet().rename("Les grands séismes");
    Value file;
    engine().listen(BookApplicationEvent::OPEN_EXTERNAL_PLAYER_REQUEST, stage.get(),
        [&](Event& event) {
            file = event.info()["source"];
            event.stopImmediatePropagation(); // or a copy would stay in the user's documents
        },
        { .capture = true });
    // Replaced once the map is open, so it concerns the export alone. On iOS no place is asked
    // for, and the file goes to another application by way of the event above.
    PlatformInfo::replace(PlatformInfo{ .system = System::Ios });
    press("exportPdfBtn");
    press("confirmBtn");
    PlatformInfo::replace(std::nullopt);
    // Spaces become underscores in the name of the file, and accents stay.
    EXPECT_EQ(fileAt(file), "Les_grands_séismes.pdf");
}

} // namespace
} // namespace engine::maps
