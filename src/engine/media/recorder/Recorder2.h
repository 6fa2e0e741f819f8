#pragma once

#include "engine/media/recorder/Take.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/media/MediaPlayer.h"
#include "runtime/recording/Microphone.h"

namespace engine {

// What the recorder sends. Info is { data }: the bytes of a file, or null for a take that isn't wanted.
namespace Recorder2Event {
inline const runtime::EventType WAV_COMPLETE = "wavComplete";
inline const runtime::EventType MP3_COMPLETE = "mp3Complete";
inline const runtime::EventType PLAYBACK_COMPLETE = "playbackComplete";
inline const runtime::EventType ERROR = "error"; // info is the reason
} // namespace Recorder2Event

// Records the user's voice, plays it back and gives it as an MP3 file. Its button starts and ends a take.
// Once it leaves the screen the microphone is free and the take is gone.
class Recorder2 : public runtime::Component {
public:
    runtime::SkinPart<runtime::ToggleButton> recorderButton{ *this, "recorderButton",
        runtime::Need::Required };
    runtime::SkinPart<runtime::Label> timerDisplay{ *this, "timerDisplay" };

    using MakeEncoder = std::function<std::unique_ptr<runtime::SoundEncoder>()>;
    explicit Recorder2(MakeEncoder makeEncoder = makeMp3Encoder);
    QStringList styleClasses() const override { return { "Recorder2" }; }

    void playbackData(); // the take, from its start
    void stopPlaybackData();
    bool isEmpty() const { return !_hearing && !_take; } // nothing would be lost with it
    int timeRecorded() const { return _time; } // milliseconds, of the last recording or playback

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void leftStage() override;

private:
    static std::unique_ptr<runtime::SoundEncoder> makeMp3Encoder();

    void onClick();
    void start();
    void stop();
    void pressStop();
    void hear(const QByteArray& samples);
    void ready();
    void fail(const QString& reason);
    void playbackEnded();

    void startClock();
    void tick();

    MakeEncoder _makeEncoder;
    std::unique_ptr<runtime::Microphone::Hearing> _hearing; // while it records
    std::shared_ptr<Take> _take;
    runtime::MediaPlayer _player;

    runtime::FrameClock::Milliseconds _clockStart{ 0 };
    int _time = 0;
    runtime::Timer _clock{ [this] {
        tick();
    } };
};

} // namespace engine
