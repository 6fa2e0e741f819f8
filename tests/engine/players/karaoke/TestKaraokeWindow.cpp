/*
 * Checks the karaoke window: its title, its captions while the sound plays, and the end of playing
 * when it is closed. If the sound is missing, the text alone is shown, and if the text is missing
 * too, the window goes away. On iOS a film is left to the web view of the host, which is told
 * where to put it. The tests wait for the player or the host to be ready before they look at the
 * window.
 */
#include "engine/players/WindowTest.h"
#include "engine/players/karaoke/KaraokeFactory.h"
#include "engine/requests/AddResourceRequest.h"
#include "runtime/system/PlatformInfo.h"

namespace engine {
namespace {

using KaraokeWindow = WindowTest<KaraokeFactory>;

TEST_F(KaraokeWindow, HasTheTitleOfItsMarkAndPlaysOnlyWhileItIsOpen)
{
    open(Value::object({ { "resource_id", idOf("pline") }, { "title", "Pline raconte" } }));
    auto& view = window<KaraokeView>();
    EXPECT_EQ(view.titleLabel->text().text(), "Pline raconte");
    // Fetched while the window is open, because it is asked once more after the closing.
    const auto player = view.karaokeComp->player->self<TovrinMediaPlayer>();
    ASSERT_TRUE(QTest::qWaitFor([&] { return player->media().isReady(); }, 30'000));
    EXPECT_EQ(player->speakersList->speakers().size(), 2u);
    player->play();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !view.karaokeComp->captionsDisplay->text().text().isEmpty(); }));
    click(*view.closeButton);
    EXPECT_FALSE(player->media().isPlaying());
}

TEST_F(KaraokeWindow, ShowsTheTextOfASoundThatIsMissing)
{
    // Hides the fixture's open() within this test, which is why that one is called by its full
    // name below.
    const auto open = [this](const char* captions) {
        const auto asset = [](const char* use, const char* name) {
            return Value::object(
                { { "use", use }, { "filename", QString("zarn:/ressources/pline/") + name } });
        };
        const auto id = run<AddResourceRequest>(Value::object({ { "resource_type", "karaoke" },
            { "assets", Value::list({ asset("media", "Pline.mp3"), asset("captions", captions) }) } }));
        WindowTest::open(Value::object({ { "resource_id", id } }));
        const auto text = window<KaraokeView>().karaokeComp->tapescriptDisplay->self<runtime::RichLabel>();
        // Looked up before the message is confirmed, since confirming can close the window and
        // take the text with it.
        const bool isSeen = text->stageBox().width() > 0 && text->text().text().contains("Misène");
        click(*stage->overlay().find("confirmButton"));
        return isSeen;
    };
    EXPECT_TRUE(open("pline.xml"));
    EXPECT_TRUE(factory.mediator()->view());
    // The name differs from the one above in the case of its first letter alone, and that is
    // enough for the captions to be missing as well.
    EXPECT_FALSE(open("Pline.xml"));
    EXPECT_FALSE(factory.mediator()->view()) << "there was nothing to show";
}

TEST_F(KaraokeWindow, LeavesFilmsToTheWebViewOfIos)
{
    auto device = runtime::PlatformInfo::current();
    // Set before the window is opened, so that it is built for this system. The rest of the
    // current device is kept.
    device.system = runtime::System::Ios;
    runtime::PlatformInfo::replace(device);
    Value asked;
    bool isClosed = false;
    engine().listen(notice::OpenWebView, stage.get(), [&](runtime::Event& event) {
        asked = event.info();
        event.stopImmediatePropagation();
    });
    engine().listen(notice::CloseWebView, stage.get(), [&] { isClosed = true; });
    open("pline");
    auto& view = window<KaraokeView>();
    view.setData(Value::object({ { "media_file", "file:///film.mp4" } }));
    stage->update();
    ASSERT_TRUE(QTest::qWaitFor([&] { return asked["source"].toText() == "file:///film.mp4"; }));
    // The host is given the width of the area that the window keeps free for the film.
    EXPECT_EQ(asked["rect"]["width"].toNumber(), view.videoArea->width());
    EXPECT_GT(view.videoArea->width(), 400);
    EXPECT_TRUE(view.karaokeComp->tapeScriptDisplayVisible());
    click(*view.closeButton);
    EXPECT_TRUE(isClosed);
    // The replaced platform would otherwise still be in force for the tests that follow.
    runtime::PlatformInfo::replace({});
}

} // namespace
} // namespace engine
