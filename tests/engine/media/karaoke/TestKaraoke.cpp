/*
 * Plays short films and sounds with a caption file in a KaraokeComponent and checks the caption
 * line, the tapescript, the volume and the skin state. open() writes the captions, gives the data
 * and waits for the player's Complete; goTo() and tap() then move the time, by seeking or by a
 * click on a line. Two tests need no stage and read XML straight with Captions::read().
 */
#include "engine/media/karaoke/KaraokeComponent.h"
#include "engine/media/player/TovrinMediaPlayerEvent.h"
#include "runtime/components/Skin.h"
#include "runtime/views/Stage.h"
#include "support/MediaFiles.h"

#include <gtest/gtest.h>

#include <QTest>

namespace engine {
namespace {

using namespace runtime;

// The first two lines overlap from 1.1 to 1.2, and the second ends at 2, where Hugo's starts.
// Times are written in several forms. The last line has a start that is no time, so it must not
// appear at 3.5 although its end is 9.
constexpr const char* Dialogue = R"(<captions>
  <captionsFontSize>20</captionsFontSize><titleFontColor></titleFontColor>
  <title><text>Au port</text><start>0</start><end>00:01</end></title>
  <block><speaker>Léa</speaker>
    <span><start>0.2</start><end>1.2</end><text>Le bateau &lt;b&gt;part&lt;/b&gt;.</text></span>
    <span><start>1.1</start><end>2</end><text>Il est tard.</text></span></block>
  <block><speaker>Hugo</speaker>
    <span><start>00:02</start><end>0:0:3</end><text>Attends
moi !</text></span></block>
  <block><span><start>soon</start><end>9</end><text>Jamais</text></span></block>
</captions>)";

class Karaoke : public testing::Test {
protected:
    void open(const QString& media, const char* captions = Dialogue, const char* display = "")
    {
        karaoke->fillParent();
        bool isReady = false;
        karaoke->setData(Value::object({ { "media_file", media }, { "display", display },
            { "captions_file", files().write("captions.xml", captions) } }));
        stage->update();
        karaoke->player->listen(TovrinMediaPlayer::Complete, karaoke.get(), [&] { isReady = true; });
        ASSERT_TRUE(QTest::qWaitFor([&] { return isReady; }, 30'000));
        // The handler writes to the local isReady and must not outlive this call.
        karaoke->player->unlistenAll(TovrinMediaPlayer::Complete, karaoke.get());
        stage->update();
    }
    QString caption() const { return karaoke->captionsDisplay->text().text(); }
    // As the scrub bar does it.
    void goTo(double seconds)
    {
        karaoke->player->media().seek(seconds);
        // The event announces the new time. The caption follows within dispatch(), which lets the
        // tests read it at once.
        karaoke->player->dispatch(TovrinMediaPlayerEvent(TovrinMediaPlayerEvent::SEEKING));
    }
    void tap(const char* link)
    {
        const auto& text = *karaoke->tapescriptDisplay;
        stage->click(text.toStage(text.linkBox(link).center()));
    }

    static tests::MediaFiles& files()
    {
        static tests::MediaFiles files;
        return files;
    }
    std::shared_ptr<Stage> stage = Stage::create({ 1024, 700 });
    std::shared_ptr<KaraokeComponent> karaoke = stage->content().make<KaraokeComponent>();
};

TEST(Captions, ReadTimesInAllTheirForms)
{
    // From the right, the parts are seconds, minutes and hours: 1:02:03.5 is 3600 + 120 + 3.5.
    // With four parts the first two count as minutes and seconds, 2 * 60 + 3 = 123. An empty part
    // is 0.
    const std::pair<const char*, double> cases[] = { { "75.25", 75.25 }, { "1:02:03.5", 3723.5 },
        { "02:03", 123 }, { "2:03:04:05", 123 }, { ":30", 30 }, { "", 0 }, { " 7 ", 7 } };
    for (const auto& [text, seconds] : cases) {
        CaptionStyle style;
        const auto xml = QString("<c><block><span><start>%1</start></span></block></c>").arg(text).toUtf8();
        EXPECT_EQ(Captions::read(xml, style)->blocks[0].lines[0].start, seconds) << text;
    }
}

TEST(Captions, KeepTheUsualStyleWhereTheirsIsNone)
{
    CaptionStyle style;
    // A colour is read in the 0x form but not by its name, and the first of two equal elements
    // wins. A size that is no number or far too large leaves the one the style had, 24 or 14.
    Captions::read(
        "<c><titleFontColor>0x00FF00</titleFontColor><captionsFontColor>green</captionsFontColor>"
        "<titleFontSize>30</titleFontSize><titleFontSize>40</titleFontSize>"
        "<captionsFontSize>large</captionsFontSize><tapescriptFontSize>1e9</tapescriptFontSize></c>",
        style);
    EXPECT_EQ(style.titleFontColor, QColor(Qt::green));
    EXPECT_EQ(style.captionsFontColor, QColor(Qt::black));
    EXPECT_EQ(style.titleFontSize, 30);
    EXPECT_EQ(style.captionsFontSize, 24);
    EXPECT_EQ(style.tapescriptFontSize, 14);
}

TEST_F(Karaoke, ShowsWhatIsBeingSaid)
{
    open(files().film(4));
    // Both ends of a line are excluded: at 0.2 the first is not there yet, and at 2 neither
    // neighbour is. Where two overlap, as at 1.15, the earlier one is shown.
    const std::pair<double, const char*> cases[]
        = { { 0.1, "" }, { 0.2, "" }, { 0.25, "Le bateau <b>part</b>." }, { 1.15, "Le bateau <b>part</b>." },
              { 1.25, "Il est tard." }, { 2, "" }, { 2.05, "Attends\nmoi !" }, { 3.5, "" } };
    for (const auto& [time, text] : cases) {
        goTo(time);
        EXPECT_EQ(caption(), text) << time;
    }
    karaoke->player->dispatch(TovrinMediaPlayerEvent(TovrinMediaPlayerEvent::STOP));
    EXPECT_EQ(caption(), "");
    EXPECT_EQ(karaoke->tapescriptDisplay->text().text().count("Léa"), 1);
}

TEST_F(Karaoke, PlaysFromTheLineThatIsTapped)
{
    // These encoder options leave out the header and the tag of the MP3 file, so the seek has to
    // reach 1.1 without a stated length.
    const QStringList withoutLength{ "-write_xing", "0", "-id3v2_version", "0" };
    for (const auto& sound : { files().sound(4), files().sound(4, "stream.mp3", withoutLength) }) {
        open(sound);
        karaoke->setTapeScriptDisplayVisible(true);
        stage->update();
        tap("2"); // the title is 0
        EXPECT_TRUE(karaoke->player->media().isPlaying());
        EXPECT_NEAR(karaoke->player->media().time(), 1.1, 0.05);
        EXPECT_TRUE(
            QTest::qWaitFor([&] { return caption() == "Il est tard."; })); // though the one before isn't over
    }
}

TEST_F(Karaoke, SilencesMutedSpeakersWhileTheirTextIsShown)
{
    open(files().sound(4));
    auto& player = *karaoke->player;
    ASSERT_EQ(player.speakersList->speakers().size(), 2u);
    karaoke->setTapeScriptDisplayVisible(true);
    stage->update();
    player.speakersList->dispatch(
        SpeakersList::Change, Value::object({ { "name", "Hugo" }, { "selected", false } }));
    goTo(1.5);
    EXPECT_EQ(player.media().volume(), 1);
    goTo(2.5);
    EXPECT_EQ(player.media().volume(), 0);
    karaoke->setTapeScriptDisplayVisible(false);
    // Muting holds while the tapescript is shown. Hiding it brings the volume back, though the
    // time is still in Hugo's line and he is still switched off.
    EXPECT_TRUE(QTest::qWaitFor([&] { return player.media().volume() == 1; }));
}

TEST_F(Karaoke, LooksAsItsMediumAndItsTextsWant)
{
    open(files().film(1));
    const auto state = [&] {
        stage->update();
        return karaoke->skin()->state().toStdString();
    };
    EXPECT_EQ(state(), "normal");
    stage->click(*karaoke->player->captionsButton);
    EXPECT_EQ(state(), "withCaptions");
    stage->click(*karaoke->player->tapescriptButton);
    EXPECT_EQ(state(), "withCaptionsAndTapescript");
    EXPECT_TRUE(karaoke->player->tapescriptButton->isSelected());

    open(files().sound(1));
    // The toggles clicked for the film stay on when other data is given, so the state carries over
    // in its audio form.
    EXPECT_EQ(state(), "audioWithCaptionsAndTapescript");
    EXPECT_FALSE(karaoke->player->showCaptionsButton());
    open(files().sound(1), Dialogue, "type1");
    EXPECT_EQ(state(), "type1");
    EXPECT_FALSE(karaoke->player->showTapescriptButton());
    EXPECT_FALSE(karaoke->tapescriptDisplay->text().text().contains("Léa"));
}

TEST_F(Karaoke, PlaysWithoutTexts)
{
    // These texts are there to be replaced: neither speakers nor tapescript may remain once the
    // damaged file is read.
    open(files().sound(1));
    open(files().sound(2, "other.mp3"), "<captions><block>"); // damaged
    EXPECT_TRUE(karaoke->player->speakersList->speakers().empty());
    EXPECT_EQ(karaoke->tapescriptDisplay->text().text(), "");
    karaoke->player->play();
    EXPECT_TRUE(QTest::qWaitFor([&] { return karaoke->player->media().time() > 0.2; }));
}

} // namespace
} // namespace engine
