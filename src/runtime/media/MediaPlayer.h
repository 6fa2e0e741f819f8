#pragma once

#include "runtime/events/EventDispatcher.h"
#include "runtime/events/FrameClock.h"

#include <QImage>

#include <optional>

namespace runtime {

class MediaPipeline;

// Types of the events that a media player sends.
namespace media {
inline const EventType Ready = "mediaReady"; // stands at its start; its length and its picture are known
inline const EventType StateChange = "mediaStateChange"; // plays, or rests
inline const EventType TimeChange = "mediaTimeChange"; // ten times a second while it plays, and after a seek
inline const EventType PictureChange = "mediaPictureChange"; // the next picture of a film
inline const EventType End = "mediaEnd";
inline const EventType Error = "mediaError"; // can't be played; info is the reason, for the log
} // namespace media

// Plays the sound and the pictures of a file. Without a sound device it plays in silence, in the same time.
//
//     _player.open(address);                                        // Ready or Error follows
//     _player.listen(media::Ready, this, [this] { _player.play(); });
class MediaPlayer : public EventDispatcher {
public:
    MediaPlayer();
    ~MediaPlayer() override;

    // Lets go of the file before. An empty address opens none.
    void open(const QString& address);
    bool isReady() const { return _isReady; }
    double duration() const { return _duration; } // seconds; 0 while it isn't known
    QSize pictureSize() const { return _picture.size(); } // empty for sounds
    const QImage& picture() const { return _picture; }

    void play(); // once its end was reached, from the start again
    void pause();
    bool isPlaying() const { return _isPlaying; }
    double time() const; // seconds
    void seek(double seconds); // exactly there; of many in a row the last one counts

    void setVolume(double volume); // 0 to 1
    double volume() const { return _volume; }
    void setMuted(bool isMuted);

private:
    void steady(); // opened, or arrived where a seek led
    void setPlaying(bool isPlaying);
    void showPicture();
    void end();
    void fail(const QString& reason);
    void seekNow(double seconds);

    std::unique_ptr<MediaPipeline> _pipeline; // none: no file
    QImage _picture;
    double _duration = 0;
    double _volume = 1;
    bool _isMuted = false;
    bool _isReady = false;
    bool _isPlaying = false;
    bool _hasEnded = false;
    std::optional<double> _goal; // where a seek leads, until it is there
    std::optional<double> _nextGoal; // asked for meanwhile
    Timer _clock{ [this] {
        dispatch(media::TimeChange);
    } };
};

} // namespace runtime
