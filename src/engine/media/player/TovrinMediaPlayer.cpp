/*
 * Opens a medium, decides when to show it, and sizes the box for a film or for a bare bar.
 * setSource() marks the change; commitProperties() picks the mode, starts the preparation timer
 * for a film and opens the address. Opening and the timer both lead to complete(), which goes
 * through on whichever comes last: it shows the picture, allows playback and sends Complete. Until
 * then measure() and layOut() reckon with an assumed picture size.
 */
#include "engine/media/player/TovrinMediaPlayer.h"

#include "engine/media/player/PlayerSkins.h"

#include <algorithm>

using namespace runtime;
using namespace std::chrono_literals;

namespace engine {
namespace {

constexpr auto Preparation = 550ms; // films don't show before
constexpr QSizeF AwaitedSize{ 480, 270 };

} // namespace

TovrinMediaPlayer::TovrinMediaPlayer()
    : MediaControls("videoDisplay", Need::Required)
{
    addPlayerSkins();
}

void TovrinMediaPlayer::partAdded(const PartSlot& part)
{
    MediaControls::partAdded(part);
    const auto say = [this](ToggleButton& button, const EventType& type, bool bubbles) {
        button.listen(pointer::Click, this, [this, type, bubbles] { dispatch(Event(type, bubbles)); });
    };
    if (part == captionsButton) {
        captionsButton->show(isFilm());
        say(*captionsButton, ToggleCaptions, true);
    } else if (part == tapescriptButton) {
        say(*tapescriptButton, ToggleTapescript, true);
    } else if (part == speakersButton) {
        speakersButton->show(speakersList && !speakersList->speakers().empty());
    } else if (part == fullscreenButton) {
        say(*fullscreenButton, ToggleFullscreen, false);
    } else if (part == waitingMark || part == messageLabel) {
        part == waitingMark ? waitingMark->show(false) : messageLabel->show(false);
    }
}

// ---- The source

void TovrinMediaPlayer::setSource(const QString& address)
{
    // Nothing is compared here, so setting the same address again reopens it.
    _source = address;
    _sourceChanged = true;
    _isComplete = false;
    invalidateProperties();
}

void TovrinMediaPlayer::setMode(const QString& mode)
{
    // An empty mode hands the choice back to the source, at its next change.
    _isModeGiven = !mode.isEmpty();
    showMode(mode);
}

void TovrinMediaPlayer::showMode(const QString& mode)
{
    // The height is released only on leaving "audio", so a height given to a film survives when
    // one film follows another.
    const auto before = std::exchange(_mode, mode);
    if (!isFilm())
        setHeight(BAR_H);
    else if (before == "audio")
        setHeight(Unset);
    if (captionsButton)
        captionsButton->show(isFilm());
    invalidateSize();
    invalidateLayout();
}

void TovrinMediaPlayer::commitProperties()
{
    MediaControls::commitProperties();
    if (!videoDisplay || !std::exchange(_sourceChanged, false))
        return;
    if (!_isModeGiven)
        showMode(_source.endsWith(".mp3") ? "audio" : "video");
    videoDisplay->setVisible(false);
    if (messageLabel)
        messageLabel->show(false);
    if (waitingMark)
        waitingMark->show(isFilm() && !_source.isEmpty());
    if (isFilm())
        _preparation.start(Preparation);
    else
        _preparation.stop();
    resetSound();
    open(_source);
    invalidateSize();
}

// Once the medium is open and, for a film, the time of its preparation is over.
void TovrinMediaPlayer::complete()
{
    if (_isComplete || !media().isReady())
        return;
    if (isFilm() && media().pictureSize().isEmpty()) {
        showMode("audio"); // a sound of another kind
        _preparation.stop();
    }
    // With 550 ms of preparation, a film open after 200 ms is held until the timer calls again;
    // one open after 900 ms passes at once.
    if (_preparation.isRunning())
        return;
    // Set before resume(), because mayPlay() answers with this flag.
    _isComplete = true;
    if (waitingMark)
        waitingMark->show(false);
    videoDisplay->setVisible(isFilm());
    resume();
    invalidateSize();
    invalidateLayout();
    dispatch(Complete);
}

void TovrinMediaPlayer::failed()
{
    _preparation.stop();
    if (waitingMark)
        waitingMark->show(false);
    if (messageLabel)
        messageLabel->show(isFilm());
}

void TovrinMediaPlayer::ended()
{
    resetSound();
    MediaControls::ended();
}

// ---- The size

QSizeF TovrinMediaPlayer::pictureSize() const
{
    return _isComplete ? QSizeF(media().pictureSize()) : AwaitedSize;
}

// A film takes its own size, or as much of it as fits between the limits.
QSizeF TovrinMediaPlayer::measure()
{
    const auto bar = MediaControls::measure();
    if (!isFilm() || !videoDisplay)
        return { bar.width(), BAR_H };
    const auto film = pictureSize();
    // The 1.0 keeps a small film from being enlarged. For 1920 by 1080 within 960 by 575 the
    // factors are 1, 0.5 and (575 - 35) / 1080 = 0.5, which gives 960 by 575 with the bar.
    const auto scale
        = std::min({ 1.0, wish().maxWidth / film.width(), (wish().maxHeight - BAR_H) / film.height() });
    return { film.width() * scale, film.height() * scale + BAR_H };
}

void TovrinMediaPlayer::layOut(QSizeF size)
{
    if (videoDisplay && videoControls) {
        const QSizeF room(
            size.width(), std::max(0.0, size.height() - videoControls->preferredSize().height()));
        const auto film = isFilm() ? pictureSize().scaled(room, Qt::KeepAspectRatio) : QSizeF(0, 0);
        // Both wishes are set before the base class lays the parts out. With a film the bar asks
        // for the picture's width, not for that of the whole box.
        videoDisplay->wish({ .width = film.width(), .height = film.height() });
        videoControls->wish({ .width = isFilm() ? film.width() : size.width() });
    }
    MediaControls::layOut(size);
}

// ---- The buttons of the texts

void TovrinMediaPlayer::setShowTapescriptButton(bool shows)
{
    _showTapescriptButton = shows;
    invalidateSkinState();
}

void TovrinMediaPlayer::setShowCaptionsButton(bool shows)
{
    _showCaptionsButton = shows;
    invalidateSkinState();
}

void TovrinMediaPlayer::setSpeakers(std::vector<Speaker> speakers)
{
    // The button comes first, since the vector is moved into the list below and can't be asked
    // afterwards.
    if (speakersButton)
        speakersButton->show(!speakers.empty());
    if (speakersList)
        speakersList->setSpeakers(std::move(speakers));
}

QString TovrinMediaPlayer::skinState() const
{
    if (_showCaptionsButton && _showTapescriptButton)
        return "withCaptionsAndTapescript";
    if (_showTapescriptButton)
        return "withTapescript";
    return _showCaptionsButton ? "withCaptions" : "normal";
}

void TovrinMediaPlayer::setTapescriptVolume(int volume)
{
    // volume() multiplies by this, so a change has to be applied anew; without videoDisplay the
    // number is just kept.
    if (std::exchange(_tapescriptVolume, volume) != volume && videoDisplay)
        applyVolume();
}

} // namespace engine
