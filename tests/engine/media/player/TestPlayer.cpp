/*
 * Puts a media player on a stage, works it by pointer and by its methods with real media, and
 * checks what it shows and which events it sends. The fixture's make() gathers the texts of five
 * event types in heard, and hears() waits for one of them, because loading and playing take real
 * time. After a successful hears() the stage has been updated, so sizes and visibility can be read
 * at once. A test that needs a further event of a type already heard has to clear heard first.
 */
#include "engine/media/player/TovAudioPlayer.h"
#include "engine/media/player/TovrinMediaPlayer.h"
#include "engine/media/player/TovrinMediaPlayerEvent.h"
#include "runtime/popups/Popup.h"
#include "runtime/views/Stage.h"
#include "support/MediaFiles.h"

#include <gtest/gtest.h>

#include <QTest>

namespace engine {
namespace {

using namespace runtime;
using Tell = TovrinMediaPlayerEvent;

class Player : public testing::Test {
protected:
    // Listening starts before the caller can set a source, so nothing sent while loading is
    // missed.
    template <class P>
    std::shared_ptr<P> make()
    {
        auto player = stage->content().make<P>();
        player->centerInParent();
        for (const auto& type :
            { Tell::PLAY, Tell::PAUSE, Tell::STOP, Tell::SEEKING, TovrinMediaPlayer::Complete })
            player->listen(type, player.get(), [this, type] { heard << type.text(); });
        return player;
    }
    // Looks through all that came since heard was last cleared, so an earlier event of this type
    // counts at once. Otherwise events are processed for up to 30 seconds. On failure the message
    // lists what did come, in order.
    testing::AssertionResult hears(const EventType& type)
    {
        const bool isHeard = QTest::qWaitFor([&] { return heard.contains(type.text()); }, 30'000);
        stage->update();
        return isHeard ? testing::AssertionSuccess()
                       : testing::AssertionFailure() << heard.join(' ').toStdString();
    }
    // From where the thumb is to a part of the slider's length.
    void drag(Slider& slider, double goal)
    {
        // The goal is a part of the whole track, not a distance from the thumb: 0.25 on a track
        // 400 wide ends at x = 100, wherever the thumb was. Releasing at the pointer's own place
        // adds no further movement.
        stage->press(slider.thumb->stageBox().center());
        stage->move(slider.track->toStage({ slider.track->width() * goal, 2 }));
        stage->release(stage->pointerPoint());
    }

    // Made at the first call and then kept until the process ends, so the tests share one object.
    static tests::MediaFiles& files()
    {
        static tests::MediaFiles files;
        return files;
    }
    std::shared_ptr<Stage> stage = Stage::create({ 1024, 768 });
    // In order of arrival, and empty at the start of each test, as every test has a fixture object
    // of its own.
    QStringList heard;
};

TEST_F(Player, ShowsAFilmInItsSizeOrFittedIntoItsBox)
{
    auto player = make<TovrinMediaPlayer>();
    player->setSource(files().film(2));
    ASSERT_TRUE(hears(TovrinMediaPlayer::Complete));
    EXPECT_EQ(player->mode(), "video");
    EXPECT_EQ(player->size(), QSizeF(160, 120 + TovrinMediaPlayer::BAR_H));
    EXPECT_EQ(player->media().time(), 0);
    EXPECT_FALSE(player->media().isPlaying());

    player->setSize(600, 335); // 300 above the bar
    stage->update();
    // The film keeps its shape of 160 to 120: a height of 300 gives a width of 400, though the box
    // offers 600. The controls are as wide as the film, not as the box.
    EXPECT_EQ(QSizeF(player->videoWidth(), player->videoHeight()), QSizeF(400, 300));
    EXPECT_EQ(player->videoControls->width(), 400);
}

TEST_F(Player, PlaysPausesAndSeeksByItsControls)
{
    auto player = make<TovrinMediaPlayer>();
    player->setSource(files().film(4));
    player->setSize(800, 635);
    ASSERT_TRUE(hears(TovrinMediaPlayer::Complete));

    // Drops the "complete" of loading, so that the whole list can be compared below.
    heard.clear();
    stage->click(*player->playPauseButton);
    EXPECT_TRUE(player->media().isPlaying());
    drag(*player->scrubBar, 0.5);
    // The first "play" comes from the button, the other two from the drag: a film that was playing
    // goes on after the seek. Nothing is waited for here, so the events must be sent during the
    // clicks and drags themselves.
    EXPECT_EQ(heard, QStringList({ "play", "seeking", "play" }));
    // Half of the film's 4 seconds; the tolerance leaves room for what plays on meanwhile.
    EXPECT_NEAR(player->media().time(), 2, 0.2);
    EXPECT_TRUE(player->timeLabel->text().startsWith("00:0")) << qPrintable(player->timeLabel->text());

    stage->click(*player->playPauseButton);
    // Cleared after the click, so the "pause" expected below is the one that ends the seek, not
    // the one from the button.
    heard.clear();
    drag(*player->scrubBar, 0.25);
    EXPECT_EQ(heard, QStringList({ "seeking", "pause" }));
    EXPECT_FALSE(player->media().isPlaying());
}

TEST_F(Player, AtTheEndStandsAtTheStartWithItsWholeSound)
{
    auto player = make<TovrinMediaPlayer>();
    player->setSource(files().sound(1));
    ASSERT_TRUE(hears(TovrinMediaPlayer::Complete));
    EXPECT_EQ(player->height(), TovrinMediaPlayer::BAR_H);
    drag(*player->volumeSlider, 0.5);
    EXPECT_NEAR(player->media().volume(), 0.5, 0.1);
    // This level works on top of the user's own: 0 silences the sound, and 1 brings back the 0.5
    // of the slider, which must not be lost in between.
    player->setTapescriptVolume(0);
    EXPECT_EQ(player->media().volume(), 0);
    player->setTapescriptVolume(1);
    EXPECT_NEAR(player->media().volume(), 0.5, 0.1);

    player->play();
    ASSERT_TRUE(hears(Tell::STOP));
    EXPECT_EQ(heard.count("stop"), 1);
    EXPECT_FALSE(player->playPauseButton->isSelected());
    EXPECT_EQ(player->media().time(), 0);
    // Reaching the end also undoes the 0.5 chosen above.
    EXPECT_EQ(player->media().volume(), 1);
}

TEST_F(Player, HearsSoundsOfAllKindsAndChoosesAnewForEachSource)
{
    auto player = make<TovrinMediaPlayer>();
    for (const auto& [source, mode] : { std::pair{ files().sound(1, "a.ogg"), "audio" },
             { files().film(1), "video" }, { files().sound(1, "B.MP3"), "audio" } }) {
        // Without this, the "complete" of the source before would satisfy hears() at once and the
        // mode would be read too early.
        heard.clear();
        player->setSource(source);
        ASSERT_TRUE(hears(TovrinMediaPlayer::Complete)) << qPrintable(source);
        EXPECT_EQ(player->mode(), mode) << qPrintable(source);
    }
    // A mode set by hand holds: the film that follows no longer turns it into "video".
    player->setMode("audio");
    heard.clear();
    player->setSource(files().film(1));
    ASSERT_TRUE(hears(TovrinMediaPlayer::Complete));
    EXPECT_EQ(player->mode(), "audio");
}

TEST_F(Player, SaysThatAFileCannotBePlayed)
{
    auto player = make<TovrinMediaPlayer>();
    player->setSource(files().address("nowhere.mp4"));
    stage->update();
    EXPECT_TRUE(player->waitingMark->isVisible());
    EXPECT_TRUE(QTest::qWaitFor([&] { return player->messageLabel->isVisible(); }));
    EXPECT_FALSE(player->waitingMark->isVisible());
    // A source that loads must clear away all that the failure left behind.
    player->setSource(files().film(1));
    ASSERT_TRUE(hears(TovrinMediaPlayer::Complete));
    EXPECT_FALSE(player->messageLabel->isVisible());
    EXPECT_TRUE(player->playPauseButton->isEnabled());
}

TEST_F(Player, WritesTimesWithoutHours)
{
    // Seconds are cut, not rounded, so 59.9 stays at 59. Minutes run on past the hour: 3725 is 62
    // * 60 + 5. What is no time at all, NaN or negative, counts as zero.
    const std::pair<double, const char*> cases[] = { { 59.9, "00:59" }, { 60, "01:00" }, { 3725, "62:05" },
        { 6000, "100:00" }, { std::nan(""), "00:00" }, { -3, "00:00" } };
    for (const auto& [seconds, text] : cases)
        EXPECT_EQ(MediaControls::timeText(seconds), text);
}

TEST_F(Player, MutesSpeakersInAListAboveItsButton)
{
    auto player = make<TovrinMediaPlayer>();
    player->setShowTapescriptButton(true);
    stage->update();
    QStringList changes;
    player->speakersList->listen(SpeakersList::Change, player.get(), [&](Event& event) {
        changes << event.info()["name"].toText() + (event.info()["selected"].toBool() ? "+" : "-");
    });
    player->setSpeakers({ { "Pline" }, { "Tacite" } });
    stage->update();
    stage->click(*player->speakersButton);
    stage->update();
    // The first click gives "Tacite-", so speakers start out selected. The list stays open between
    // the clicks.
    stage->click(*player->speakersList->children()[1]);
    stage->click(*player->speakersList->children()[1]);
    EXPECT_EQ(changes, QStringList({ "Tacite-", "Tacite+" }));
    EXPECT_TRUE(player->speakersButton->isSelected());
    stage->click({ 5, 5 });
    EXPECT_FALSE(player->speakersButton->isSelected());
}

TEST_F(Player, HasRoomForAnyNumberOfSpeakers)
{
    auto player = make<TovrinMediaPlayer>();
    player->setShowTapescriptButton(true);
    // Replaces the centring from make() and puts the player at the bottom edge, with the space for
    // the list above it.
    player->wish({ .bottom = 0, .verticalCenter = Unset });
    stage->update();
    player->setSpeakers(std::vector(30, Speaker{ "Tacite" }));
    stage->update();
    stage->click(*player->speakersButton);
    stage->update();
    const auto list = player->speakersList->ancestor<Popup>()->stageBox();
    EXPECT_TRUE(stage->box().contains(list));
    EXPECT_FALSE(list.intersects(player->speakersButton->stageBox()));
}

TEST_F(Player, HasNoMoreControlsThanItsBarHasRoomFor)
{
    auto player = make<TovrinMediaPlayer>();
    player->setMode("audio");
    // Controls come in a fixed order as the width grows: the time, then the mute button, then the
    // volume.
    const std::pair<double, QStringList> cases[] = { { 160, {} }, { 210, { "timeLabel" } },
        { 260, { "timeLabel", "muteButton" } }, { 340, { "timeLabel", "muteButton", "volumeSlider" } } };
    for (const auto& [width, shown] : cases) {
        player->setWidth(width);
        stage->update();
        QStringList found;
        for (const auto* name : { "timeLabel", "muteButton", "volumeSlider" }) {
            if (const auto* control = player->find(name)) {
                found << name;
                EXPECT_LE(control->stageBox().right(), player->stageBox().right()) << width << name;
            }
        }
        EXPECT_EQ(found, shown) << width;
    }
}

TEST_F(Player, OfSoundsStartsByItself)
{
    auto player = make<TovAudioPlayer>();
    player->setTitle("Les vagues");
    player->setSource(files().sound(1));
    ASSERT_TRUE(QTest::qWaitFor([&] { return player->playPauseButton->isSelected(); }, 30'000));
    EXPECT_EQ(player->trackLabel->text(), "Les vagues");
    ASSERT_TRUE(hears(Tell::STOP));
    // Unlike the player above, this one sends neither "play" nor "complete", which is why the
    // start is read from its button.
    EXPECT_EQ(heard, QStringList("stop"));

    // The event is dispatched by hand, as setting the value isn't relied on to announce it. 40 on
    // the slider is a volume of 0.4.
    player->volumeSlider->setValue(40);
    player->volumeSlider->dispatch(slider::Change);
    player->setSource(files().sound(1, "next.mp3"));
    ASSERT_TRUE(QTest::qWaitFor([&] { return player->media().isPlaying(); }, 30'000));
    EXPECT_EQ(player->media().volume(), 0.4); // as the user likes it
}

} // namespace
} // namespace engine
