/*
 * Plays one file through a MediaPipeline and turns what that reports into events. Commands that
 * come before the pipeline is steady are kept, play() in _isPlaying and a seek in _nextGoal, and
 * steady() carries them out. One seek runs at a time; while _goal is set, a further one only
 * replaces _nextGoal. The state is changed before an event goes out, since a listener may call
 * back into the player or delete it.
 */
#include "runtime/media/MediaPlayer.h"

#include "runtime/media/MediaPipeline.h"
#include "runtime/system/FileAddress.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace runtime {

MediaPlayer::MediaPlayer() = default;
MediaPlayer::~MediaPlayer() = default;

void MediaPlayer::open(const QString& address)
{
    _clock.stop();
    _pipeline.reset();
    _picture = {};
    _duration = 0;
    _isReady = _isPlaying = _hasEnded = false;
    _goal = _nextGoal = {};
    if (address.isEmpty())
        return;

    _pipeline = std::make_unique<MediaPipeline>(localFile(address),
        MediaPipeline::Reports{ [this] { steady(); }, [this] { _duration = _pipeline->duration(); },
            [this] { showPicture(); }, [this] { end(); },
            [this](const QString& reason) {
                fail(reason);
            } });
    _pipeline->setVolume(_volume);
    _pipeline->setMuted(_isMuted);
}

void MediaPlayer::steady()
{
    const bool isFirst = !std::exchange(_isReady, true);
    if (isFirst) {
        _duration = _pipeline->duration();
        if (_isPlaying)
            _pipeline->play();
    }
    _goal.reset();
    // The waiting seek starts before the event goes out, so that time() already tells its goal.
    if (_nextGoal)
        seekNow(*std::exchange(_nextGoal, {}));
    dispatch(isFirst ? media::Ready : media::TimeChange);
}

void MediaPlayer::showPicture()
{
    if (const auto picture = _pipeline->takePicture(); !picture.isNull()) {
        _picture = picture;
        dispatch(media::PictureChange);
    }
}

void MediaPlayer::end()
{
    if (_goal)
        return; // that of the place before: a seek has left it meanwhile
    _hasEnded = true;
    _pipeline->pause(); // or a seek would play on
    // A listener of StateChange may delete this player; the expired life keeps End from being sent
    // through it.
    const auto life = this->life();
    setPlaying(false);
    if (!life.expired())
        dispatch(media::End);
}

void MediaPlayer::fail(const QString& reason)
{
    // This clears _isPlaying as well, without a StateChange; Error alone tells that it stopped.
    open({});
    dispatch(media::Error, reason);
}

void MediaPlayer::play()
{
    if (!_pipeline)
        return;
    // seek() clears _hasEnded, or time() would go on giving the duration.
    if (_hasEnded)
        seek(0);
    if (_isReady)
        _pipeline->play();
    setPlaying(true);
}

void MediaPlayer::pause()
{
    if (_pipeline && _isReady)
        _pipeline->pause();
    setPlaying(false);
}

void MediaPlayer::setPlaying(bool isPlaying)
{
    if (std::exchange(_isPlaying, isPlaying) == isPlaying)
        return;
    if (isPlaying)
        _clock.start(100ms, true);
    else
        _clock.stop();
    dispatch(media::StateChange);
}

double MediaPlayer::time() const
{
    // With a seek to 3 under way and 8 asked for meanwhile, this gives 8.
    if (_nextGoal || _goal)
        return _nextGoal.value_or(_goal.value_or(0));
    if (_hasEnded)
        return _duration;
    return _isReady ? _pipeline->time() : 0;
}

void MediaPlayer::seek(double seconds)
{
    if (!_pipeline)
        return;
    _hasEnded = false;
    if (_isReady && !_goal)
        seekNow(seconds);
    else
        _nextGoal = seconds;
}

void MediaPlayer::seekNow(double seconds)
{
    // With a length of 10, 12 becomes 10 and -1 becomes 0. While the length isn't known, only the
    // lower bound holds.
    _goal = _duration > 0 ? std::clamp(seconds, 0.0, _duration) : std::max(seconds, 0.0);
    _pipeline->seek(*_goal);
}

void MediaPlayer::setVolume(double volume)
{
    // Kept for the next open(), which makes a new pipeline.
    _volume = volume;
    if (_pipeline)
        _pipeline->setVolume(volume);
}

void MediaPlayer::setMuted(bool isMuted)
{
    _isMuted = isMuted;
    if (_pipeline)
        _pipeline->setMuted(isMuted);
}

} // namespace runtime
