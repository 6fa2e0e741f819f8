/*
 * Records from the microphone into a take, has it encoded and sends the files, and plays the take
 * back. A click starts or stops, depending on whether _hearing is set; samples pass through hear()
 * into the take, and finishing it leads to ready() or to fail(). fail() drops microphone and take
 * together before it tells the reason. One clock serves both recording and playback, so each
 * overwrites the time of the other.
 */
#include "engine/media/recorder/Recorder2.h"

#include "engine/media/TimeUtils.h"
#include "engine/media/recorder/RecorderSkins.h"
#include "runtime/system/FileAddress.h"

using namespace runtime;

namespace engine {

Recorder2::Recorder2(MakeEncoder makeEncoder)
    : _makeEncoder(std::move(makeEncoder))
{
    addRecorderSkins();
    // Playback begins here, since playbackData() merely opens the file.
    _player.listen(media::Ready, this, [this] { _player.play(); });
    for (const auto& end : { media::End, media::Error })
        _player.listen(end, this, &Recorder2::playbackEnded);
}

std::unique_ptr<SoundEncoder> Recorder2::makeMp3Encoder()
{
    return std::make_unique<Mp3Encoder>(Microphone::Rate);
}

void Recorder2::partAdded(const PartSlot& part)
{
    if (part == recorderButton)
        recorderButton->listen(pointer::Click, this, &Recorder2::onClick);
    else if (part == timerDisplay)
        timerDisplay->setText(TimeUtils::toTimeCode(_time));
}

void Recorder2::leftStage()
{
    _hearing.reset();
    _take.reset();
    _clock.stop();
    _player.open({});
}

// ---- Recording

void Recorder2::onClick()
{
    _hearing ? stop() : start();
}

void Recorder2::start()
{
    stopPlaybackData();
    _hearing = Microphone::current().listen({ .heard = [this](const auto& samples) { hear(samples); },
        .lost =
            [this] {
                pressStop();
            } });
    if (!_hearing)
        return fail("No Microphone was set");
    _take = std::make_shared<Take>(_makeEncoder(),
        Take::Listener{ .full = [this] { pressStop(); },
            .ready = [this] { ready(); },
            .failed =
                [this] {
                    fail("L’enregistrement n’a pas pu être préparé.");
                } });
}

// The clock runs from the first sound on.
void Recorder2::hear(const QByteArray& samples)
{
    // Asked before add(), since the first samples end the emptiness that starts the clock.
    if (_take->isEmpty())
        startClock();
    _take->add(samples);
}

void Recorder2::stop()
{
    _clock.stop();
    // The microphone is released before finish(), so a late pressStop() finds no _hearing and does
    // nothing.
    _hearing.reset();
    if (_take->isEmpty())
        fail("No audio data");
    else
        _take->finish();
}

// As the user does: when nothing more can be recorded, what was said isn't lost.
void Recorder2::pressStop()
{
    if (!_hearing)
        return;
    // Deselected before the click is sent, because the panel skin reads isSelected() in its click
    // handler to tell a start from a stop.
    recorderButton->setSelected(false);
    recorderButton->dispatch(pointer::Click);
}

// Whoever takes a file may close the recorder.
void Recorder2::ready()
{
    // hold keeps this object and take keeps the recording alive while listeners run, even if one
    // of them takes the recorder off the stage and _take is reset.
    const auto hold = self<Recorder2>();
    const auto take = _take;
    const auto send = [this](const EventType& type, const QByteArray& file) {
        dispatch(type, Value::object({ { "data", file } }));
    };
    if (hasListener(Recorder2Event::WAV_COMPLETE)) {
        QFile sound(take->soundFile());
        if (sound.open(QIODevice::ReadOnly))
            send(Recorder2Event::WAV_COMPLETE, sound.readAll());
    }
    send(Recorder2Event::MP3_COMPLETE, take->mp3());
    dispatch("complete");
}

void Recorder2::fail(const QString& reason)
{
    _clock.stop();
    _hearing.reset();
    _take.reset();
    dispatch(Recorder2Event::ERROR, reason);
}

// ---- Listening

void Recorder2::playbackData()
{
    startClock();
    _player.open(fileAddress(_take->soundFile()));
}

void Recorder2::stopPlaybackData()
{
    _clock.stop();
    _player.open({});
}

void Recorder2::playbackEnded()
{
    _clock.stop();
    dispatch(Recorder2Event::PLAYBACK_COMPLETE);
}

// ---- The clock

void Recorder2::startClock()
{
    _clockStart = FrameClock::instance().now();
    _time = 0;
    _clock.start(std::chrono::milliseconds(100), true);
}

void Recorder2::tick()
{
    // Integer division rounds down to tenths of a second: 1234 ms becomes 1200.
    _time = int((FrameClock::instance().now() - _clockStart).count() / 100 * 100);
    if (timerDisplay)
        timerDisplay->setText(TimeUtils::toTimeCode(_time));
}

} // namespace engine
