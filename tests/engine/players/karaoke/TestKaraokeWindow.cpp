#include "engine/players/WindowTest.h"
#include "engine/players/karaoke/KaraokeFactory.h"

namespace engine {
namespace {

using KaraokeWindow = WindowTest<KaraokeFactory>;

TEST_F(KaraokeWindow, HasTheTitleOfItsMarkAndPlaysOnlyWhileItIsOpen)
{
    open(Value::object({ { "resource_id", idOf("pline") }, { "title", "Pline raconte" } }));
    auto& view = window<KaraokeView>();
    EXPECT_EQ(view.titleLabel->text().text(), "Pline raconte");
    const auto player = view.karaokeComp->player->self<TovrinMediaPlayer>();
    ASSERT_TRUE(QTest::qWaitFor([&] { return player->media().isReady(); }, 30'000));
    EXPECT_EQ(player->speakersList->speakers().size(), 2u);
    player->play();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !view.karaokeComp->captionsDisplay->text().text().isEmpty(); }));
    click(*view.closeButton);
    EXPECT_FALSE(player->media().isPlaying());
}

} // namespace
} // namespace engine
