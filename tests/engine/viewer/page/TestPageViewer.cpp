/*
 * Checks when a page replaces the one before, what is seen while it loads, and how places on it
 * are counted. Pages differ in colour, so one pixel of a snapshot tells which is shown, while the
 * logged events tell how far loading has come. A page goes through setPageData, PAGE_LOADED and
 * HIDE_LOADING_PROGRESS, in that order. The last part runs one test body over six ways to show one
 * or two pages.
 */
#include "PageFixture.h"

using namespace runtime;
using engine::PageButton;

namespace {

class PageViewerTest : public PageTest {
protected:
    // Somewhere in the viewer, seen or not.
    static bool isDrawn(const View& place, const Value& record)
    {
        // Records are compared by content, so one built anew counts as the same page. The whole
        // tree is searched, as a prepared page may wait out of sight.
        const auto* pages = dynamic_cast<const engine::PageContainer*>(&place);
        return (pages && pages->data() == record && pages->isComplete() && pages->isDrawn())
            || std::any_of(place.children().begin(), place.children().end(),
                [&](const auto& child) { return isDrawn(*child, record); });
    }
};

TEST_F(PageViewerTest, ThePageBeforeStaysUntilTheNextOneIsDrawn)
{
    ASSERT_TRUE(open(spread("#d00")));
    // No veil was shown, yet its hiding is announced; that is why open can wait for it.
    EXPECT_EQ(events, QStringList({ "PAGE_LOADED", "HIDE_LOADING_PROGRESS" }));

    events.clear();
    viewer->setPageData(spread("#00d"));
    while (!events.contains("PAGE_LOADED")) {
        const auto seen = colorAt(500, 350); // looking at it may be what shows the next one
        // The snapshot itself may have brought the next page, so the colour counts only if
        // PAGE_LOADED is still missing after it.
        if (!events.contains("PAGE_LOADED")) {
            ASSERT_EQ(seen, QColor(0xDD, 0, 0));
        }
        QTest::qWait(1);
    }
    EXPECT_EQ(colorAt(500, 350), QColor(0, 0, 0xDD));
}

TEST_F(PageViewerTest, OnlyTheLastPageAskedForIsShown)
{
    // Set in one go, with no event loop between them. The 100 ms further down leave time for an
    // outdated page to announce itself, which would raise the count.
    for (const auto* color : { "#111", "#222", "#333", "#00d" })
        viewer->setPageData(spread(color));
    ASSERT_TRUE(waitFor("HIDE_LOADING_PROGRESS"));
    QTest::qWait(100);
    EXPECT_EQ(events.count("PAGE_LOADED"), 1);
    EXPECT_EQ(colorAt(500, 350), QColor(0, 0, 0xDD));
}

TEST_F(PageViewerTest, APageJustSeenOrPreparedIsThereWithTheNextUpdate)
{
    ASSERT_TRUE(open(spread("#d00")));
    ASSERT_TRUE(open(spread("#00d")));
    // One update has to do: there is no waiting for events here, unlike in open.
    viewer->setPageData(spread("#d00"));
    stage->update();
    EXPECT_EQ(colorAt(500, 350), QColor(0xDD, 0, 0));

    const auto next = spread("#0d0");
    viewer->prepare(next);
    // Drawn but not shown: the page before must still be seen until setPageData asks for this one.
    ASSERT_TRUE(QTest::qWaitFor([&] { return isDrawn(*viewer, next); }));
    EXPECT_EQ(colorAt(500, 350), QColor(0xDD, 0, 0));
    viewer->setPageData(spread("#0d0"));
    stage->update();
    EXPECT_EQ(colorAt(500, 350), QColor(0, 0xDD, 0));
}

TEST_F(PageViewerTest, AVeilComesOnlyWhenAPageTakesLong)
{
    // Held before the page is asked for, so the delay is measured in steps: no veil after 280 ms,
    // a veil after 280 + 40 = 320.
    FrameClock::instance().hold();
    viewer->setPageData(spread("#abc")); // never seen before
    FrameClock::instance().step(std::chrono::milliseconds(280));
    EXPECT_FALSE(events.contains("SHOW_LOADING_PROGRESS"));
    FrameClock::instance().step(std::chrono::milliseconds(40));
    EXPECT_TRUE(events.contains("SHOW_LOADING_PROGRESS"));
    FrameClock::instance().release();
    EXPECT_TRUE(waitFor("HIDE_LOADING_PROGRESS"));
}

TEST_F(PageViewerTest, WhatCannotBeReadLeavesItsPlaceWhite)
{
    const auto record = [](const Value& left, const Value& right) {
        return Value::object({ { "leftPage", left }, { "rightPage", right }, { "pageDisplay", "double" },
            { "userDisplay", "double" } });
    };
    const auto red = QColor(0xDD, 0, 0), white = QColor(Qt::white);
    const auto good = page(500, 700);

    // The left page fills 0 to 500 and the right one 500 to 1000, so the two points look at one
    // page each. Null and unreadable text end alike: white, with loading still brought to its end.
    ASSERT_TRUE(open(record(good, "no page")));
    EXPECT_EQ(colorAt(250, 100), red);
    EXPECT_EQ(colorAt(750, 100), white);
    ASSERT_TRUE(open(record(nullptr, good)));
    EXPECT_EQ(colorAt(250, 100), white);
    EXPECT_EQ(colorAt(750, 100), red);

    // Nothing at all: the reader goes on, and says what is wrong.
    ASSERT_TRUE(open(record(nullptr, "no page")));
    EXPECT_TRUE(events.contains("PAGE_LOADED"));
    EXPECT_EQ(colorAt(250, 100), white);
    EXPECT_EQ(colorAt(750, 100), white);
}

struct Display {
    const char* name;
    const char *page, *user, *half;
    bool isRight;
    QPointF middle; // of the window, in percent
    double boardX, boardWidth; // in pages
};

class PageDisplays : public PageTest, public testing::WithParamInterface<Display> { };

TEST_P(PageDisplays, CountInPercentOfThePage)
{
    const auto& [name, display, user, half, isRight, middle, boardX, boardWidth] = GetParam();
    // A single picture holds the whole spread, so it is twice as wide as one page of two. boardX
    // and boardWidth are multiplied by this.
    const auto width = QString(display) == "single" ? 1000 : 500;
    auto record = Value::object({ { "leftPage", page(width, 700) }, { "pageDisplay", display },
        { "userDisplay", user }, { "currentHalf", half ? Value(half) : nullptr }, { "isRight", isRight } });
    // The second picture is given only when both pages are seen together.
    if (QString(display) == "double" && QString(user) == "double")
        record.set("rightPage", page(width, 700));
    ASSERT_TRUE(open(record));

    const auto percent = viewer->convertStageCoordsToPercent(500, 350);
    EXPECT_NEAR(percent.x(), middle.x(), 0.01);
    EXPECT_NEAR(percent.y(), middle.y(), 0.01);
    EXPECT_DOUBLE_EQ(viewer->annotationsBoard()->x(), boardX * width);
    EXPECT_DOUBLE_EQ(viewer->annotationsBoard()->width(), boardWidth * width);
}

// The middle of the window is 25 percent of a spread when its left half fills the window, and 75
// with the right half. With two pages, percent count from the left one, so the seam between them
// is 100. The board spans both pages even if one is seen: for the right one it starts at -1 * 500
// and is 2 * 500 wide.
INSTANTIATE_TEST_SUITE_P(All, PageDisplays,
    testing::Values(Display{ "spread", "single", "double", nullptr, false, { 50, 50 }, 0, 1 },
        Display{ "left_half", "single", "single", "left", false, { 25, 50 }, 0, 1 },
        Display{ "right_half", "single", "single", "right", false, { 75, 50 }, 0, 1 },
        Display{ "two_pages", "double", "double", nullptr, false, { 100, 50 }, 0, 2 },
        Display{ "left_of_two", "double", "single", nullptr, false, { 50, 50 }, 0, 2 },
        Display{ "right_of_two", "double", "single", nullptr, true, { 50, 50 }, -1, 2 }),
    [](const auto& info) { return info.param.name; });

TEST_F(PageViewerTest, DrawingsAreReadWithTheBoardOfTheirPage)
{
    ASSERT_TRUE(open(spread()));
    viewer->setAnnotationsData("<root><annotations><draw_data id=\"1\"/></annotations></root>");
    stage->update();
    // Added once the first page is there, so it runs for the second. At that moment the viewer
    // must still hand out the old drawings, or they would be lost with their page.
    stage->listen("PAGE_LOADED", stage.get(), [&] { // the one before, to be stored
        EXPECT_TRUE(viewer->annotationsData().toXml()->write().contains("draw_data"));
    });
    ASSERT_TRUE(open(spread("#00d")));
}

} // namespace
