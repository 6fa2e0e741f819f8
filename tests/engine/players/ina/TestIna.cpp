/*
 * Checks the windows for archive clips: that they play, open near the pointer, stay on the screen
 * and say when a clip is missing. The panel with the details of a clip is tested by itself, with
 * no book behind it.
 */
#include "engine/players/WindowTest.h"
#include "engine/players/ina/InaMediator.h"
#include "engine/players/ina/InaViews.h"
#include "runtime/system/FileAddress.h"

namespace engine {
namespace {

using namespace runtime;
using Clips = WindowTest<InaFactory>;

TEST_F(Clips, AreHeardOrSeenWithWhatIsKnownOfThem)
{
    open("bulletin");
    auto& sound = window<InaAudioView>();
    EXPECT_TRUE(sound.inaPanel->find("inaBtn"));
    EXPECT_TRUE(QTest::qWaitFor([&] { return sound.mediaPlayer->media().isPlaying(); }));
    click(*sound.closeButton);
    EXPECT_EQ(closed, idOf("bulletin"));
}

TEST_F(Clips, OpenBesideTheFingerAndStayOnTheScreen)
{
    stage->setStageSize({ 1024, 768 });
    for (const auto& [pointer, corner] : { std::pair(QPointF(900, 400), QPointF(619, 430)),
             std::pair(QPointF(100, 700), QPointF(100, 618)) }) {
        stage->move(pointer);
        open("bulletin");
        // In the second round the window before is closed first, and open() may already return
        // with that.
        ASSERT_TRUE(QTest::qWaitFor([&] { return heard.last() == "RESOURCE_READY"; }));
        stage->update();
        auto& sound = window<InaAudioView>();
        // Both windows would open 30 below the pointer. That fits for 400, giving 430, but not for
        // 700, so y goes back to 618. From 900 x goes back to 619.
        EXPECT_EQ(sound.stageBox().topLeft(), corner);
        EXPECT_TRUE(stage->box().contains(sound.stageBox()));

        // The screen is turned while the window is open. At x = 619 just 149 pixels of the 768
        // would be left, so the window has to move.
        stage->setStageSize({ 768, 1024 });
        EXPECT_TRUE(QTest::qWaitFor([&] { return stage->box().contains(sound.stageBox()); }));
        stage->setStageSize({ 1024, 768 });
    }
}

TEST_F(Clips, SayThatTheirArchiveIsMissing)
{
    // Asks the mediator directly, since the fixture's open() would also wait for the resource to
    // be reported.
    factory.mediator()->open(Value::object({ { "resource_id", 999999 } }));
    EXPECT_TRUE(QTest::qWaitFor([&] { return stage->overlay().find("confirmButton"); }));
}

TEST(InaPanel, ShowsOnlyWhatIsKnown)
{
    const std::pair<Value, QString> cases[] = {
        { Value::object({ { "duree", "30 s" } }), "30 s" },
        { Value::object({ { "duree", "30 s" }, { "diffuseur", "Radio" } }), "Radio - 30 s" },
        { Value::object({ { "titre", "Flash" } }), "" },
    };
    auto stage = Stage::create({ 500, 60 });
    auto panel = stage->content().make<InaPanel>();
    // One panel takes all the cases in turn, so the last one also shows that older details are
    // cleared.
    for (const auto& [clip, details] : cases) {
        panel->setInaData(InaVO(clip));
        EXPECT_EQ(dynamic_cast<Label&>(*panel->find("details")).text(), details);
        EXPECT_FALSE(panel->find("inaBtn"));
    }
}

} // namespace
} // namespace engine
