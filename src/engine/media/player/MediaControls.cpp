/*
 * Wires the controls of a skin to a medium and reports what happens to it as player events.
 * _wasPlaying holds the wish to play, apart from what the medium does: taking the scrub bar pauses
 * the medium but leaves the wish, and resume() brings the medium back in line with it. Listeners
 * are told after the calls on the medium, not before.
 */
#include "engine/media/player/MediaControls.h"

#include "engine/media/player/TovrinMediaPlayerEvent.h"

using namespace runtime;

namespace engine {

using Tell = TovrinMediaPlayerEvent;

MediaControls::MediaControls(const char* display, Need controls)
    : videoDisplay(*this, display, Need::Required)
    , playPauseButton(*this, "playPauseButton", Need::Required)
    , scrubBar(*this, "scrubBar", controls)
    , muteButton(*this, "muteButton", controls)
    , volumeSlider(*this, "volumeSlider", controls)
    , timeLabel(*this, "timeLabel", controls)
{
}

void MediaControls::partAdded(const PartSlot& part)
{
    if (part == videoDisplay) {
        media().listen(media::Ready, this, [this] {
            showTime();
            opened();
        });
        media().listen(media::TimeChange, this, &MediaControls::showTime);
        media().listen(media::End, this, &MediaControls::ended);
        media().listen(media::Error, this, &MediaControls::fail);
    } else if (part == playPauseButton) {
        playPauseButton->listen(pointer::Click, this, &MediaControls::onPlayPause);
        // Without a source the button is disabled, and begin() goes by that and refuses to play.
        playPauseButton->setEnabled(_hasSource);
    } else if (part == stopButton) {
        stopButton->listen(pointer::Click, this, &MediaControls::stop);
    } else if (part == scrubBar) {
        scrubBar->listen(slider::ChangeStart, this, &MediaControls::beginScrub);
        scrubBar->listen(slider::Change, this, &MediaControls::scrub);
        scrubBar->listen(slider::ChangeEnd, this, &MediaControls::endScrub);
    } else if (part == muteButton) {
        muteButton->listen(pointer::Click, this, [this] { media().setMuted(muteButton->isSelected()); });
    } else if (part == volumeSlider) {
        // Set before the listener is added, so this first value doesn't reach applyVolume().
        volumeSlider->setValue(100);
        volumeSlider->listen(slider::Change, this, &MediaControls::applyVolume);
    } else if (part == timeLabel) {
        timeLabel->setText("00:00 / 00:00");
    }
}

// ---- The medium

void MediaControls::open(const QString& source)
{
    // The wish to play belongs to the source before and doesn't carry over to the new one.
    _wasPlaying = false;
    playPauseButton->setSelected(false);
    _hasSource = !source.isEmpty();
    playPauseButton->setEnabled(_hasSource);
    media().open(source);
    showTime();
}

void MediaControls::dispose()
{
    if (videoDisplay)
        media().open({});
}

void MediaControls::resetSound()
{
    if (muteButton)
        muteButton->setSelected(false);
    // The slider must be back at 100 before applyVolume(), because volume() reads it.
    if (volumeSlider)
        volumeSlider->setValue(100);
    media().setMuted(false);
    applyVolume();
}

void MediaControls::fail()
{
    // The button stays disabled until open() gets another source, so begin() returns false until
    // then.
    playPauseButton->setSelected(false);
    playPauseButton->setEnabled(false);
    if (timeLabel)
        timeLabel->setText("Illisible");
    failed();
}

// ---- Play, pause and stop

void MediaControls::play()
{
    if (begin())
        tell(Tell::PLAY);
}

// True means that the wish was taken, not that the medium runs: while mayPlay() is false, resume()
// pauses it and the wish waits.
bool MediaControls::begin()
{
    if (!playPauseButton || !playPauseButton->isEnabled())
        return false;
    playPauseButton->setSelected(true);
    _wasPlaying = true;
    resume();
    return true;
}

void MediaControls::onPlayPause()
{
    // The state of the toggle at the click is the new wish: selected asks for PLAY, otherwise
    // PAUSE.
    _wasPlaying = playPauseButton->isSelected();
    resume();
    tell(_wasPlaying ? Tell::PLAY : Tell::PAUSE);
}

void MediaControls::resume()
{
    if (_wasPlaying && mayPlay())
        media().play();
    else
        media().pause();
}

void MediaControls::stop()
{
    media().pause();
    media().seek(0);
    _wasPlaying = false;
    playPauseButton->setSelected(false);
    showTime();
    tell(Tell::STOP);
}

// ---- The scrub bar

void MediaControls::beginScrub()
{
    // _wasPlaying isn't touched here, since endScrub() needs it to know whether to go on.
    media().pause();
}

void MediaControls::scrub()
{
    media().seek(scrubBar->value());
    showTime();
    tell(Tell::SEEKING);
}

void MediaControls::endScrub()
{
    resume();
    // Also settles what SEEKING set going in listeners: SubtitleManager starts its clock on
    // SEEKING, and a PAUSE told here stops it.
    tell(_wasPlaying ? Tell::PLAY : Tell::PAUSE);
}

void MediaControls::showTime()
{
    const auto time = media().time(), duration = media().duration();
    // While the user holds the bar it is left alone, or the medium's time would pull the thumb
    // away.
    if (scrubBar && !scrubBar->isHeld()) {
        scrubBar->setRange(0, duration);
        scrubBar->setValue(time);
    }
    if (timeLabel)
        timeLabel->setText(timeText(time) + " / " + timeText(duration));
}

QString MediaControls::timeText(double seconds)
{
    // 125.9 becomes 125, then 2 and 5, padded to "02:05". Negative times give "00:00".
    const int whole = seconds > 0 ? int(seconds) : 0; // also for what is no number
    return QString("%1:%2").arg(whole / 60, 2, 10, QChar('0')).arg(whole % 60, 2, 10, QChar('0'));
}

// ---- The sound

double MediaControls::volume() const
{
    return volumeSlider ? volumeSlider->value() / 100 : 1;
}

void MediaControls::applyVolume()
{
    media().setVolume(volume());
}

void MediaControls::tell(const EventType& type)
{
    dispatch(TovrinMediaPlayerEvent(type));
}

} // namespace engine
