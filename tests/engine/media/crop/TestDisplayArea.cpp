/*
 * Drives a ResizableDisplayArea on an 800 by 600 stage, from the data it is given to the pixels,
 * positions and events that come out. Pages are small SVG documents made in memory; dataOf() wraps
 * them in the area's data, and show() hands that over and waits for "complete". The tests then
 * read the box, the data or the event log, or pull at the area with drag(). A border of 1
 * surrounds a page, so 398 by 298 gives a box of 400 by 300.
 */
#include "engine/media/crop/ResizableDisplayArea.h"
#include "runtime/events/Background.h"
#include "runtime/views/Stage.h"

#include <QTest>

#include <gtest/gtest.h>

using namespace runtime;
using engine::ResizableDisplayArea;

namespace {

// Four colours, so that one sees which part of a page lies where.
QByteArray page(int width, int height, const char* topLeft = "#f00")
{
    // The whole page is blue and its upper left quarter has the given colour: for 600 by 400 the
    // quarter ends at 300, 200. arg() fills the lowest number still open, wherever it stands, so
    // the order of the calls matters.
    return QString(R"(<svg xmlns="http://www.w3.org/2000/svg" width="%1" height="%2">
        <rect width="%1" height="%2" fill="#00f"/><rect width="%3" height="%4" fill="%5"/></svg>)")
        .arg(width)
        .arg(height)
        .arg(width / 2)
        .arg(height / 2)
        .arg(topLeft)
        .toUtf8();
}

// An area that fills a frame of 800 by 600.
class DisplayAreaTest : public testing::Test {
protected:
    DisplayAreaTest()
    {
        area->fillParent();
        // The log keeps the order in which events come, because the tests tell a load from a
        // repeat by it.
        for (const auto& type : { picture::Complete, picture::Error, ResizableDisplayArea::DataChange,
                 ResizableDisplayArea::Clear, ResizableDisplayArea::Cancel })
            area->listen(type, stage.get(), [this](Event& event) { events << event.type().text(); });
        stage->update();
    }
    // Runs before the members are destroyed, so work still under way in workers() ends while the
    // stage, the area and the log exist.
    ~DisplayAreaTest() override { workers().waitForDone(); }

    static Value dataOf(const Value& source, std::initializer_list<Value::Entry> more = {})
    {
        auto data = Value::object({ { "displayAreaSource", source } });
        for (const auto& [key, value] : more)
            data.set(key, value);
        return data;
    }
    // Gives the data and waits until it is shown.
    void show(const Value& data)
    {
        // A "complete" left from an earlier call would end the wait below at once.
        events.clear();
        area->setData(data);
        ASSERT_TRUE(QTest::qWaitFor([&] { return events.contains("complete"); }));
        stage->update();
    }
    QRectF box() const
    {
        return { area->mainContainer->x(), area->mainContainer->y(), area->mainContainer->width(),
            area->mainContainer->height() };
    }
    double data(const char* key) const { return area->data()[key].toNumber(); }

    void drag(QPointF from, QPointF to)
    {
        stage->drag(from, to);
        stage->update();
    }
    static QPointF middle(const View& view) { return view.toStage(view.box().center()); }

    std::shared_ptr<Stage> stage = Stage::create({ 800, 600 });
    std::shared_ptr<ResizableDisplayArea> area = stage->content().make<ResizableDisplayArea>();
    QStringList events;
};

} // namespace

TEST_F(DisplayAreaTest, showsTheRegionThatItsDataNames)
{
    const auto one = page(600, 400), two = page(600, 400, "#0f0");
    // Sizes are the region plus 2, times the scaling: half of 600 is 300, and (300 + 2) * 2 = 604.
    // Horizontal places count in pages, so 1.25 is a quarter into the second one. In the cut case
    // 600 - 290 - 10 leaves 300, and the point at 12 is 301 on the page, just past the red
    // quarter. In the last case the region is turned about the page's upper right corner, so 310
    // down means 309 leftwards from 600: 291, still red.
    const struct {
        const char* name;
        Value data;
        QSizeF size;
        QPointF point;
        QColor color;
    } cases[] = {
        { "a whole page", dataOf(one), { 602, 402 }, { 10, 10 }, Qt::red },
        { "nothing counts as a default", dataOf(one, { { "displayAreaScaling", 0 }, { "topClip", "" } }),
            { 602, 402 }, { 590, 10 }, Qt::blue },
        { "a quarter, doubled",
            dataOf(one,
                { { "displayAreaX", 0.25 }, { "displayAreaY", 0.25 }, { "displayAreaPercentWidth", 0.5 },
                    { "displayAreaPercentHeight", 0.5 }, { "displayAreaScaling", 2 } }),
            { 604, 404 }, { 290, 190 }, Qt::red },
        { "cut", dataOf(one, { { "leftClip", 290 }, { "rightClip", 10 }, { "bottomClip", 100 } }),
            { 302, 302 }, { 12, 10 }, Qt::blue },
        { "a spread", dataOf(one, { { "displayAreaSource2", two }, { "displayAreaPercentWidth", 2 } }),
            { 1202, 402 }, { 610, 10 }, Qt::green },
        { "on the second page", dataOf(one, { { "displayAreaSource2", two }, { "displayAreaX", 1.25 } }),
            { 602, 402 }, { 10, 10 }, Qt::green },
        { "turned about its corner",
            dataOf(one,
                { { "displayAreaRotation", 90 }, { "displayAreaX", 1 }, { "displayAreaPercentWidth", 0.5 } }),
            { 302, 402 }, { 10, 310 }, Qt::red },
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        show(each.data);
        EXPECT_EQ(events, QStringList({ "dataChange", "complete" }));
        EXPECT_EQ(box().size(), each.size);
        EXPECT_EQ(area->mainContainer->snapshot().pixelColor(each.point.toPoint()), each.color);
        EXPECT_TRUE(data("displayAreaScaling") > 0);
    }
}

TEST_F(DisplayAreaTest, loadsOnlyWhatIsNew)
{
    const auto one = page(600, 400), two = page(600, 400, "#0f0"), three = page(500, 400);
    const auto spread = dataOf(one, { { "displayAreaSource2", two } });
    show(spread);

    events.clear();
    area->setData(spread);
    // A repeat needs no wait: "complete" comes from within setData(), ahead of "dataChange". After
    // a load it comes last.
    EXPECT_EQ(events, QStringList({ "complete", "dataChange" })) << "at once";

    show(dataOf(one)); // the same bytes in other data
    EXPECT_EQ(events, QStringList({ "dataChange", "complete" }));

    show(dataOf(three, { { "displayAreaSource2", one } }));
    // Gives a second "complete", one for each page, time to turn up before they are counted.
    QTest::qWait(20);
    EXPECT_EQ(events.count("complete"), 1) << "when both pages are there";
}

TEST_F(DisplayAreaTest, saysWhichPageCantBeShown)
{
    EXPECT_THROW(area->setData(Value::object()), std::invalid_argument);

    show(dataOf(page(600, 400)));
    const auto before = box();
    const auto broken = dataOf("/no/such/page.swf");
    for (int i = 0; i < 2; ++i) { // also when it is given again
        events.clear();
        area->setData(broken);
        EXPECT_TRUE(QTest::qWaitFor([&] { return events.contains("error"); }));
        EXPECT_FALSE(events.contains("complete"));
        EXPECT_EQ(box(), before);
    }
    drag({ 100, 100 }, { 120, 120 }); // there is nothing to lay out
    EXPECT_FALSE(events.contains("complete"));
}

TEST_F(DisplayAreaTest, movesInsideItsFrameAndOverIt)
{
    show(dataOf(page(398, 298), { { "containerPosX", 100 }, { "containerPosY", 50 } }));
    drag({ 300, 200 }, { 320, 230 });
    EXPECT_EQ(box().topLeft(), QPointF(100, 50)) << "not before it may be edited";
    EXPECT_EQ(events.last(), "dataChange");

    area->activateMouseInteraction();
    drag({ 300, 200 }, { 320, 230 });
    EXPECT_EQ(QPointF(data("containerPosX"), data("containerPosY")), QPointF(120, 80));
    drag({ 300, 200 }, { 2000, -900 });
    // A box of 400 by 300 can have its corner from 0 to 400 across and from 0 to 300 down, so this
    // pull ends at 400, 0.
    EXPECT_EQ(box(), QRectF(400, 0, 400, 300));

    // Larger than the frame: its edges can be brought to the frame's, and no further.
    show(dataOf(page(998, 798), { { "containerPosX", -100 }, { "containerPosY", -100 } }));
    drag({ 300, 200 }, { 2000, 2000 });
    EXPECT_EQ(box().topLeft(), QPointF(0, 0));
    drag({ 300, 200 }, { -2000, -2000 });
    // The corner ends at 800 - 1000 = -200 and 600 - 800 = -200.
    EXPECT_EQ(box().bottomRight(), QPointF(800, 600));
}

TEST_F(DisplayAreaTest, isCutAtItsEdges)
{
    show(dataOf(
        page(198, 148), { { "displayAreaScaling", 2 }, { "containerPosX", 100 }, { "containerPosY", 100 } }));
    area->activateMouseInteraction();
    stage->update();
    const auto pull = [&](const auto& grip, QPointF by) {
        const auto from = middle(*grip);
        drag(from, from + by);
    };

    // The edge goes where the finger is, which came down beside it.
    const auto half = area->leftSensibleArea->width() / 2;
    pull(area->leftSensibleArea, { 50, 0 });
    EXPECT_EQ(data("leftClip"), (50 + half) / 2);
    EXPECT_EQ(box(), QRectF(150 + half, 100, 350 - half, 300));
    pull(area->bottomSensibleArea, { 7, -50 });
    EXPECT_EQ(data("bottomClip"), (50 + half) / 2);
    EXPECT_EQ(box().height(), 250 - half);

    pull(area->leftSensibleArea, { -500, 0 });
    pull(area->bottomSensibleArea, { 0, 500 });
    EXPECT_EQ(box(), QRectF(100, 100, 400, 300)) << "no further than the region";
    EXPECT_EQ(data("leftClip") + data("bottomClip"), 0);

    // 6 * half is three grip widths, the least that cutting leaves in either direction.
    pull(area->rightSensibleArea, { -2000, 0 });
    pull(area->topSensibleArea, { 0, 2000 });
    EXPECT_EQ(box().size(), QSizeF(6 * half, 6 * half)) << "the grips keep their room";
    EXPECT_FALSE(area->verticalGuide->isVisible());
}

TEST_F(DisplayAreaTest, isScaledAtItsCorner)
{
    show(dataOf(page(198, 148), { { "containerPosX", 10 }, { "containerPosY", 10 } }));
    area->activateMouseInteraction();
    stage->update();
    // The box starts as 200 by 150, so a corner at 410, 310 doubles it.
    drag(middle(*area->resizeArea), { 10 + 400, 10 + 300 });
    EXPECT_NEAR(data("displayAreaScaling"), 2, 1e-9);
    EXPECT_NEAR(box().width(), 400, 1e-9);
    EXPECT_EQ(box().topLeft(), QPointF(10, 10));

    drag(middle(*area->resizeArea), { -300, -300 });
    // Scaling stops at four grip widths, one more than cutting does.
    EXPECT_NEAR(box().width(), 4 * area->leftSensibleArea->width(), 1e-9);
}

TEST_F(DisplayAreaTest, itsButtonsAsk)
{
    // The mode is set while the area is empty and has to hold for the page that comes later.
    area->activateMouseInteraction(); // before there is anything to see
    show(dataOf(
        page(198, 148), { { "containerPosX", 50 }, { "containerPosY", 50 }, { "showDeleteIcon", true } }));
    EXPECT_FALSE(area->activateButton->isVisible());
    EXPECT_EQ(area->bottomSensibleArea->alpha(), 1);
    events.clear();
    stage->click(*area->resetButton);
    stage->click(*area->deleteButton);
    // The exact list also shows that no "dataChange" goes with these clicks.
    EXPECT_EQ(events, QStringList({ "clear", "cancel" }));

    area->deactivateMouseInteraction();
    EXPECT_TRUE(area->activateButton->isVisible());
    EXPECT_FALSE(area->resetButton->isVisible());
    EXPECT_EQ(area->bottomSensibleArea->alpha(), 0);
}
