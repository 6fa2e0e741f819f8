/*
 * Opens video and audio resources in their windows and checks place, playback and closing. Films
 * and Sounds are one fixture over two factories: a test opens a resource, takes the window from
 * the fixture and looks into its media player. Playback starts in its own time, so the tests wait
 * up to 30 seconds for a state before they measure or click. The last test builds its window
 * itself, to choose the skin.
 */
#include "engine/players/WindowTest.h"
#include "engine/players/video/MediaFactories.h"

namespace engine {
namespace {

using namespace runtime;

using Films = WindowTest<VideoFactory>;
using Sounds = WindowTest<AudioFactory>;

TEST_F(Films, HaveTheirCloseButtonOnTheCorner)
{
    open("film-tsunami");
    auto& window = this->window<VideoView>();
    ASSERT_TRUE(QTest::qWaitFor([&] { return window.mediaPlayer->media().isReady(); }, 30'000));
    ASSERT_TRUE(QTest::qWaitFor([&] { return window.mediaPlayer->videoDisplay->isVisible(); }, 30'000));
    stage->update();
    stage->update();
    const auto film = window.mediaPlayer->videoDisplay->stageBox();
    EXPECT_EQ(film.size(), QSizeF(640, 360));
    // The button is centred on the corner of the picture, not measured against the window.
    EXPECT_EQ(window.closeButton->stageBox().center(), film.topRight());

    click(*window.closeButton);
    EXPECT_EQ(heard.last(), "RESOURCE_CLOSED");
    EXPECT_FALSE(factory.mediator()->view());
}

TEST_F(Sounds, PlayBesideTheFingerThatMovesIt)
{
    stage->click({ 300, 200 });
    open("son-vagues");
    auto& window = this->window<AudioView>();
    const auto place = window.stageBox();
    // That is 30 below the click at (300, 200), with the same left edge.
    EXPECT_EQ(place.topLeft(), QPointF(300, 230));
    ASSERT_TRUE(QTest::qWaitFor([&] { return window.mediaPlayer->media().isPlaying(); }, 30'000));

    const auto drag = [&](const View& from) {
        const auto start = from.stageBox().center();
        ASSERT_TRUE(
            QTest::qWaitFor([&] { return window.contains(stage->viewAt(start)); })); // the book is there
        stage->drag(start, start + QPointF(50, 20));
        stage->update();
    };
    drag(*window.mediaPlayer->trackLabel);
    EXPECT_EQ(window.stageBox().topLeft(), place.topLeft() + QPointF(50, 20));
    // The thumb takes the drag for itself, so the window stays where the label's drag left it.
    drag(*window.mediaPlayer->scrubBar->thumb);
    EXPECT_EQ(window.stageBox().topLeft(), place.topLeft() + QPointF(50, 20));

    stage->setStageSize({ 500, 1024 }); // turned
    // The stage is now 500 wide and the window has to end at its right edge, though not at once,
    // hence the wait.
    EXPECT_TRUE(QTest::qWaitFor([&] { return window.stageBox().right() == 500; }));
}

TEST_F(Sounds, AreHeardAgainWhenTheyAreOpenedAgain)
{
    open("son-vagues");
    auto& window = this->window<AudioView>();
    const auto& media = window.mediaPlayer->media();
    ASSERT_TRUE(QTest::qWaitFor([&] { return media.time() > 0.5; }, 30'000));
    // Paused beyond half a second, so that a time below 0.5 afterwards shows a new start and not a
    // resumed one.
    click(*window.mediaPlayer->playPauseButton);
    EXPECT_FALSE(media.isPlaying());
    open("son-vagues");
    EXPECT_TRUE(QTest::qWaitFor([&] { return media.isPlaying() && media.time() < 0.5; }, 30'000));
}

TEST_F(Sounds, SayThatTheyAreMissing)
{
    open(Value::object({ { "resource_id", -1 } }));
    EXPECT_FALSE(window<AudioView>().mediaPlayer->playPauseButton->isEnabled());
    stage->click(*stage->overlay().find("confirmButton"));
    EXPECT_FALSE(factory.mediator()->view());
}

TEST_F(Sounds, FallSilentWhenTheBookIsLeft)
{
    open("son-vagues");
    auto& window = this->window<AudioView>();
    // Held on its own, since the player is still asked after dispose().
    const auto player = window.mediaPlayer->self<TovAudioPlayer>();
    ASSERT_TRUE(QTest::qWaitFor([&] { return player->media().isPlaying(); }, 30'000));
    factory.dispose();
    EXPECT_FALSE(player->media().isPlaying());
}

TEST_F(Films, AreLeftToTheHostWhenTheirSkinHasNoPlayer)
{
    auto window = std::make_shared<VideoView>();
    // This list hides the fixture's own heard.
    QStringList heard;
    for (const auto& type : { notice::OpenWebView, notice::CloseWebView })
        engine().listen(type, window.get(), [&heard, type](Event& event) {
            heard << type.text();
            // Ends the event here, so that no listener further on gets it.
            event.stopImmediatePropagation();
        });
    window->listen(notice::OnClickCloseButton, window.get(), [&] { heard << "closed"; });
    window->setSkinName("VideoWebView");
    engine().add(window)->fillParent();
    window->setData(Value::object({ { "source", "file:///film.mp4" } }));
    stage->update();
    stage->click(*window->closeButton);
    // The order counts: the web view is closed before the click on the button is reported.
    EXPECT_EQ(heard, QStringList({ "OPEN_WEB_VIEW", "CLOSE_WEB_VIEW", "closed" }));
}

} // namespace
} // namespace engine
