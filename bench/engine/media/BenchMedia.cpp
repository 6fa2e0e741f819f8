/*
 * Measures the players of films and captions: the wait for a first picture, the processor time of
 * playing, and how far captions lag behind their sound. For the first two the floor is a bare
 * MediaPlayer with the same film, so that only what the player adds counts; the lag is reported in
 * plain milliseconds. Everything waits through waitUntil(), which keeps the events running until a
 * handler or a clock fulfils its condition.
 */
#include "Floor.h"
#include "PlainWindow.h"
#include "support/MediaFiles.h"

#include "engine/media/karaoke/KaraokeComponent.h"
#include "engine/media/player/TovrinMediaPlayerEvent.h"
#include "runtime/views/Stage.h"

#include <QApplication>
#include <QElapsedTimer>

#include <ctime>

using namespace runtime;
using engine::KaraokeComponent;
using engine::TovrinMediaPlayer;

namespace {

const QString Film = "file://" TESSARO_BUILD "/samples/terre/ressources/films/eruption.mp4";

void waitUntil(const std::function<bool()>& condition)
{
    // There is no time limit: a condition that is never met keeps the program here.
    while (!condition())
        QCoreApplication::processEvents(QEventLoop::AllEvents, 5);
}

void rest(double seconds)
{
    QElapsedTimer clock;
    clock.start();
    waitUntil([&] { return double(clock.elapsed()) > seconds * 1000; });
}

// Milliseconds until the player of films has sent an event.
template <class P>
double timeUntil(P& player, const EventType& type, const std::function<void()>& start)
{
    bool isThere = false;
    const Owner here;
    // Listens before start() is called, so that an event sent straight away counts too.
    player.listen(type, &here, [&] { isThere = true; });
    QElapsedTimer clock;
    clock.start();
    start();
    waitUntil([&] { return isThere; });
    return double(clock.nsecsElapsed()) / 1e6;
}

// Sorts its own copy and needs at least one value. Of seven it takes the fourth, of an even number
// the upper of the middle two.
double median(std::vector<double> values)
{
    std::sort(values.begin(), values.end());
    return values[values.size() / 2];
}

std::shared_ptr<TovrinMediaPlayer> openFilm(Stage& stage)
{
    auto player = stage.content().make<TovrinMediaPlayer>();
    player->setSize(960, 575);
    // Returns only after Complete, so that the caller can seek and play at once.
    timeUntil(*player, TovrinMediaPlayer::Complete, [&] { player->setSource(Film); });
    return player;
}

void benchFirstPicture(Stage& stage)
{
    constexpr double Preparation = 550;
    std::vector<double> beyond;
    for (int round = 0; round < 7; ++round) {
        MediaPlayer bare;
        // The floor adds up what the library needs to open the film and to seek to its start.
        const auto floor = timeUntil(bare, media::Ready, [&] { bare.open(Film); })
            + timeUntil(bare, media::TimeChange, [&] { bare.seek(0); });
        bare.open({});
        auto player = stage.content().make<TovrinMediaPlayer>();
        const auto time = timeUntil(*player, TovrinMediaPlayer::Complete, [&] { player->setSource(Film); });
        // 900 ms with a floor of 280 leave 900 - 550 - 280 = 70.
        beyond.push_back(time - Preparation - floor);
        player->removeFromParent();
    }
    bench::report(
        "first picture of a film: ms beyond preparation and the library's own", median(beyond), 100);
}

// Of all threads, while a film plays for some seconds.
double processorTime(MediaPlayer& media)
{
    media.seek(2);
    media.play();
    // Leaves the start of playing out of the measure.
    rest(0.5);
    // The ticks are not turned into seconds, as only the ratio of two such results is used.
    const auto before = std::clock();
    rest(3);
    const auto time = double(std::clock() - before);
    // The two players are measured in turn, and one that went on playing would be counted in the
    // other's time.
    media.pause();
    return time;
}

void benchPlaying(Stage& stage)
{
    auto player = openFilm(stage);
    MediaPlayer bare;
    timeUntil(bare, media::Ready, [&] { bare.open(Film); });
    bench::PlainWindow window({ 1024, 768 }, [&](QPainter& painter) {
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.drawImage(QRectF(0, 0, 960, 540), bare.picture());
    });
    bare.listen(media::PictureChange, &bare, [&] { window.update(0, 0, 960, 540); });
    std::vector<double> ratios;
    for (int round = 0; round < 5; ++round)
        ratios.push_back(processorTime(player->media()) / processorTime(bare));
    bench::report("a film that plays: processor time", median(ratios), 1.3);
    player->removeFromParent();
}

// How late the lines of a text come, in ms, while a sound plays from there.
double lag(KaraokeComponent& karaoke, double from)
{
    auto& player = *karaoke.player;
    player.media().seek(from);
    // The seek above goes straight to the media, so the event that tells of it is sent by hand.
    player.dispatch(engine::TovrinMediaPlayerEvent(engine::TovrinMediaPlayerEvent::SEEKING));
    player.play();
    double most = 0;
    auto shown = karaoke.captionsDisplay->text().text();
    // Runs until the text has changed six times, of which five are measured. An empty text between
    // two lines doesn't count.
    for (int lines = 0; lines < 6;) {
        QCoreApplication::processEvents(QEventLoop::AllEvents, 2);
        const auto text = karaoke.captionsDisplay->text().text();
        if (text == shown || text.isEmpty())
            continue;
        shown = text;
        // Each caption has its own start as its text: "1.41" seen when the sound is at 1.46 is 50
        // ms late.
        if (lines++ > 0) // the first one began before
            most = std::max(most, (player.media().time() - text.toDouble()) * 1000);
    }
    return most;
}

void benchCaptions(Stage& stage)
{
    constexpr int Hour = 3600;
    tests::MediaFiles files;
    QByteArray lines;
    // Forty lines of 0.47 s last 18.8 s, from 0 and from 3580. The measures begin at 1 and at 3585
    // and need about 3 s, so they stay within the lines.
    for (double start : { 0.0, Hour - 20.0 }) {
        for (int i = 0; i < 40; ++i, start += 0.47) // at all distances from the clock's steps
            lines += QString("<span><start>%1</start><end>%2</end><text>%1</text></span>")
                         .arg(start)
                         .arg(start + 0.47)
                         .toUtf8();
    }
    auto karaoke = stage.content().make<KaraokeComponent>();
    karaoke->fillParent();
    karaoke->setData(Value::object({ { "media_file", files.sound(Hour) },
        { "captions_file", files.write("captions.xml", "<c><block>" + lines + "</block></c>") } }));
    stage.update();
    // Nothing is left to start here, since setData() has already named the sound.
    timeUntil(*karaoke->player, TovrinMediaPlayer::Complete, [] {});
    bench::report("captions: ms behind the sound", lag(*karaoke, 1), 150);
    bench::report("captions near the end of an hour: ms behind the sound", lag(*karaoke, Hour - 15), 150);
    karaoke->removeFromParent();
}

} // namespace

int main(int argc, char** argv)
{
    QApplication application(argc, argv);
    auto stage = Stage::create({ 1024, 768 });
    stage->openWindow("Media");
    benchFirstPicture(*stage);
    benchPlaying(*stage);
    benchCaptions(*stage);
}
