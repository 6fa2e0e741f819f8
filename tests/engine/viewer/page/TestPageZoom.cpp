/*
 * Zooms and moves an open page with simulated fingers and a mouse, and reads the result back as
 * the zoom factor and as the page percentage under a point of the window. The shared fixture opens
 * a spread that fits the window, so zoom 1 with 50/50 in the middle is the starting state. Fingers
 * move an enlarged page directly, while the mouse variant must first switch a mode on.
 */
#include "PageFixture.h"

using namespace runtime;

namespace {

// A spread that fills the window.
class PageZoomTest : public PageTest {
protected:
    explicit PageZoomTest(bool takesFingers = true)
        : PageTest(takesFingers)
    {
    }
    void SetUp() override { ASSERT_TRUE(open(spread())); }

    void drag(QPointF from, QPointF to)
    {
        stage->drag(from, to);
        QTest::qWait(250); // until the page has come to rest
    }
    // The window measures 1000 by 700, so at zoom 2 a drag of 100 pixels shifts this point by 100
    // / 2000, that is 5 percent.
    QPointF middle() { return viewer->convertStageCoordsToPercent(500, 350); }
    void zoomTo(double zoom)
    {
        viewer->setZoomMultipier(zoom);
        stage->update();
    }
};

struct MousePageZoomTest : PageZoomTest {
    MousePageZoomTest()
        : PageZoomTest(false)
    {
    }
};

TEST_F(PageZoomTest, TheZoomStaysBetweenOneAndFive)
{
    // The order of the rows matters: NaN is ignored, so the last row expects the 4.6 that the row
    // before it has set.
    const std::pair<double, double> cases[]
        = { { 7, 5 }, { 0.3, 1 }, { 4.6, 4.6 }, { std::numeric_limits<double>::quiet_NaN(), 4.6 } };
    for (const auto& [asked, given] : cases) {
        viewer->setZoomMultipier(asked);
        EXPECT_EQ(viewer->zoomMultipier(), given);
    }
    // A newly opened spread starts at 1 again and does not inherit the 4.6.
    ASSERT_TRUE(open(spread("#00d")));
    EXPECT_EQ(viewer->zoomMultipier(), 1);
}

TEST_F(PageZoomTest, TwoFingersKeepWhatTheyHold)
{
    const auto held = viewer->convertStageCoordsToPercent(300, 200);
    ASSERT_TRUE(stage->beginPinch({ 300, 200 }));
    // The steps multiply: ten times 1.1 gives about 2.59, not 2.
    for (int i = 0; i < 10; ++i)
        stage->stepPinch({ 300, 200 }, 1.1);
    stage->endPinch();
    stage->update();
    EXPECT_NEAR(viewer->zoomMultipier(), std::pow(1.1, 10), 0.01);
    const auto after = viewer->convertStageCoordsToPercent(300, 200);
    EXPECT_LT((after - held).manhattanLength(), 0.1);

    stage->pinch({ 500, 350 }, 20);
    EXPECT_NEAR(viewer->zoomMultipier(), 5, 0.001);
    stage->pinch({ 500, 350 }, 0.01);
    QTest::qWait(250);
    EXPECT_EQ(viewer->zoomMultipier(), 1);
    EXPECT_LT((middle() - QPointF(50, 50)).manhattanLength(), 0.1);
}

TEST_F(PageZoomTest, AFingerMovesAnEnlargedPageAndCoversTheWindow)
{
    zoomTo(2);
    drag({ 500, 350 }, { 450, 400 }); // the slip of a tap
    EXPECT_EQ(middle(), QPointF(50, 50));
    drag({ 500, 350 }, { 300, 350 });
    EXPECT_GT(middle().x(), 52);
    drag({ 900, 350 }, { 100, 350 });
    drag({ 900, 350 }, { 100, 350 });
    // At zoom 2 the window shows half of the page, so its middle can only lie between 25 and 75
    // percent.
    EXPECT_NEAR(middle().x(), 75, 0.01) << "the right edge of the page lies on the window's";

    viewer->toggleDrag(true); // somebody draws on it
    // This drag goes to the side where the page still has room, so an unchanged 75 proves that
    // drawing blocks the movement.
    drag({ 100, 350 }, { 900, 350 });
    EXPECT_NEAR(middle().x(), 75, 0.01);
}

TEST_F(PageZoomTest, ATapReachesAMarkOnAnEnlargedPage)
{
    int opened = 0;
    stage->listen("PAGE_BUTTON_CLICKED", stage.get(), [&] { ++opened; });
    show({ Value::object(
        { { "details", Value::object({ { "x", 45 }, { "y", 45 }, { "width", 10 }, { "height", 10 } }) } }) });
    zoomTo(2);
    stage->drag({ 500, 350 }, { 504, 350 });
    EXPECT_EQ(opened, 1);
    // The finger slips too far for a tap here, so the mark does not open a second time.
    drag({ 500, 350 }, { 560, 350 });
    EXPECT_EQ(opened, 1);
}

TEST_F(MousePageZoomTest, OneModeLeavesTheOther)
{
    viewer->setDragActive(true);
    EXPECT_FALSE(viewer->dragActive()) << "there is nothing to move";
    zoomTo(2);
    drag({ 500, 350 }, { 300, 350 });
    EXPECT_EQ(middle(), QPointF(50, 50)) << "a mouse needs the mode";

    viewer->setDragActive(true);
    drag({ 500, 350 }, { 400, 350 });
    EXPECT_NEAR(middle().x(), 55, 0.01);
    viewer->setSelectiveZoomActive(true);
    EXPECT_FALSE(viewer->dragActive());
    viewer->setDragActive(true);
    EXPECT_FALSE(viewer->selectiveZoomActive());
    zoomTo(1);
    EXPECT_FALSE(viewer->dragActive());
    EXPECT_FALSE(viewer->dragEnabled());
}

TEST_F(MousePageZoomTest, ARectangleFillsTheWindow)
{
    viewer->setSelectiveZoomActive(true);
    drag({ 100, 100 }, { 103, 104 }); // a tap
    EXPECT_EQ(viewer->zoomMultipier(), 1);
    drag({ 600, 500 }, { 200, 150 });
    // The rectangle is 400 by 350. The width would allow 2.5 and the height 2, and the smaller
    // factor wins so that all of it stays visible.
    EXPECT_NEAR(viewer->zoomMultipier(), 2, 0.001);
    EXPECT_LT((middle() - QPointF(40, 100 * 325 / 700.0)).manhattanLength(), 0.01);
    // Small, but more than a tap. Its factor would go far beyond the limit and ends at 5.
    drag({ 500, 350 }, { 510, 352 });
    EXPECT_EQ(viewer->zoomMultipier(), 5);
}

} // namespace
