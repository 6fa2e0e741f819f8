/*
 * Runs a whole reader on a stage and checks how its mediator, screen, bars, popups and comparator
 * work together. What the mediator says is caught through log, which fills heard and lastInfo;
 * listeners on root see what climbs past it. The check for dense screens builds a reader of its
 * own, because the platform has to be set first. Places and sizes are read after an update, since
 * that is when the layout catches up.
 */
#include "ViewerTest.h"

#include "runtime/system/PlatformInfo.h"

using namespace runtime;
using Navigation = engine::BookNavigationEvent;

TEST_F(ViewerTest, isReadyOnceItCanTakeAPage)
{
    EXPECT_EQ(readyCount, 1);
    EXPECT_EQ(mediator().parent(), root.get());
}

// What the screen says is stopped there and said again by the mediator, as it was.
TEST_F(ViewerTest, coreHearsTheScreenFromTheMediator)
{
    int climbed = 0;
    root->listen(Navigation::ADD_LINK_REQUEST, stage.get(), [&](Event& event) {
        climbed++;
        EXPECT_EQ(event.target(), &mediator());
    });
    log(mediator(), { Navigation::ADD_LINK_REQUEST, Navigation::PAGE_BUTTON_CLICKED });
    const auto info = Value::object();
    // The mediator says both again, but only the bubbling one climbs on to root: 2 heard, 1
    // climbed.
    for (const bool bubbles : { true, false })
        screen().dispatch(Navigation(Navigation::ADD_LINK_REQUEST, info, bubbles));
    EXPECT_EQ(heard.size(), 2);
    EXPECT_EQ(lastInfo, info);
    EXPECT_EQ(climbed, 1);

    // Sent from a child, it bubbles to the screen and is said again once, so heard goes from 2 to
    // 3.
    screen().pageViewer->dispatch(Navigation(Navigation::PAGE_BUTTON_CLICKED, info, true));
    EXPECT_EQ(heard.size(), 3);
    EXPECT_EQ(lastInfo, info);
}

TEST_F(ViewerTest, questionsToTheHostPassTheMediator)
{
    EventDispatcher* asker = nullptr;
    // The target is still the page viewer itself, whereas for ADD_LINK_REQUEST root sees the
    // mediator as the target.
    root->listen(Navigation::FILE_REQUEST, stage.get(), [&](Event& event) { asker = event.target(); });
    screen().pageViewer->dispatch(Navigation(Navigation::FILE_REQUEST, Value::object(), true));
    EXPECT_EQ(asker, screen().pageViewer.get());
}

TEST_F(ViewerTest, nextPressBesideTheBookmarksClosesThem)
{
    auto& panel = *screen().bookmarksPanel;
    auto& button = *bar().favoriteButton;
    button.setExpanded(true);
    bar().dispatch(Navigation(Navigation::TOGGLE_BOOKMARKS, nullptr, true));
    EXPECT_TRUE(panel.isVisible());
    click(*screen().topBar);
    EXPECT_FALSE(panel.isVisible());
    EXPECT_FALSE(button.expanded());
}

TEST_F(ViewerTest, barsGrowOnADenseScreen)
{
    // Must come before the reader is made. The setting is shared by the whole process, so the last
    // line puts it back; the checks between are EXPECTs, which don't leave the function early.
    PlatformInfo::replace(PlatformInfo{ .system = System::Android, .density = 240 });
    stage->setStageSize({ 1280, 800 });
    auto dense = stage->content().make<engine::tabroReader>();
    dense->fillParent();
    stage->update();

    auto& screen = *dense->mediator()->bookViewer();
    const auto pageIsBetweenBars = [&] {
        // What the bars leave free: with 72 above and 84 below on a height of 800, that is 72 to
        // 716. Corners are compared by distance, which leaves room for rounding.
        const QRectF free(screen.topBar->stageBox().bottomLeft(), screen.bottomBar->stageBox().topRight());
        return QLineF(screen.pageViewer->stageBox().topLeft(), free.topLeft()).length() < 0.01
            && QLineF(screen.pageViewer->stageBox().bottomRight(), free.bottomRight()).length() < 0.01;
    };
    EXPECT_EQ(screen.topBar->stageBox().size(), QSizeF(1280, 72));
    EXPECT_EQ(screen.bottomBar->stageBox(), QRectF(0, 800 - 84, 1280, 84));
    EXPECT_TRUE(pageIsBetweenBars());

    stage->setStageSize({ 800, 1280 }); // not wide enough for all of that
    stage->update();
    const auto pages = screen.bottomBar->searchToolsBar->stageBox();
    EXPECT_LE(pages.right(), screen.comparatorPanel->stageBox().left());
    EXPECT_TRUE(pageIsBetweenBars());
    PlatformInfo::replace({});
}

TEST_F(ViewerTest, popupsFollowTheFingerButNotFromTheirFields)
{
    auto& popup = *screen().linkResourcePopup;
    popup.setVisible(true);
    stage->update();

    const auto drag = [&](QPointF start) {
        const auto corner = popup.stageBox().topLeft();
        stage->drag(start, start + QPointF(50, -30));
        stage->update();
        return popup.stageBox().topLeft() - corner;
    };
    EXPECT_EQ(drag(popup.toStage({ 5, 5 })), QPointF(50, -30));
    EXPECT_EQ(drag(popup.URLResourceTextInput->stageBox().center()), QPointF());
}

TEST_F(ViewerTest, isGoneOnceDisposed)
{
    auto gone = std::weak_ptr(mediator().bookViewer());
    auto core = root->mediator();
    root->dispose();
    // The weak pointer doesn't hold the screen, so it expires as soon as nobody else does.
    EXPECT_TRUE(gone.expired());
    // Calls that come after dispose, and a second dispose, have to be borne without a screen.
    core->setPageButtonData(nullptr);
    EXPECT_TRUE(core->drawingToolsData().isNull());
    root->dispose();
}

TEST_F(ViewerTest, comparatorLiesOverTheReaderWhileItIsOpen)
{
    const auto picture = Value::object({ { "resource_id", 7 }, { "resource_type_id", 3 } });
    screen().comparatorPanel->setItems(Value::list({ picture }));
    log(mediator(), { engine::BookApplicationEvent::COMPARATOR_ITEM_DATA_REQUEST });
    const auto below = root->children().size();

    // Two presses with no update between them must open one comparator: one request, one more
    // child of root.
    stage->click(*screen().comparatorPanel);
    click(*screen().comparatorPanel); // before it was laid out
    EXPECT_EQ(heard.size(), 1);
    EXPECT_EQ(lastInfo["resource_id"], picture["resource_id"]);
    ASSERT_EQ(root->children().size(), below + 1);
    click(*root->find("backButton"));
    EXPECT_EQ(root->children().size(), below);
    // One picture gives state 2; closing the comparator leaves the panel's list as it was.
    EXPECT_EQ(screen().comparatorPanel->curState(), 2);

    click(*screen().comparatorPanel);
    const auto held = root;
    root->dispose();
    EXPECT_FALSE(held->find("backButton"));
}
