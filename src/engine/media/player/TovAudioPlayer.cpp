/*
 * Keeps title and source until the skin's parts exist, then shows the one and opens the other;
 * opening leads to begin(), so playback starts unasked.
 */
#include "engine/media/player/TovAudioPlayer.h"

#include "engine/media/player/PlayerSkins.h"

using namespace runtime;

namespace engine {

TovAudioPlayer::TovAudioPlayer()
    : MediaControls("media", Need::Optional)
{
    addPlayerSkins();
}

void TovAudioPlayer::setSource(const QString& address)
{
    if (std::exchange(_source, address) == address)
        return;
    _sourceChanged = true;
    invalidateProperties();
}

void TovAudioPlayer::setTitle(const QString& title)
{
    _title = title;
    if (trackLabel)
        showTitle();
}

void TovAudioPlayer::showTitle()
{
    trackLabel->setText(_title);
    trackLabel->show(!_title.isEmpty());
}

void TovAudioPlayer::partAdded(const PartSlot& part)
{
    MediaControls::partAdded(part);
    if (part == trackLabel)
        showTitle();
}

void TovAudioPlayer::commitProperties()
{
    MediaControls::commitProperties();
    // videoDisplay is tested first, so the flag outlives a commit made before the part exists, and
    // a later commit opens the source.
    if (videoDisplay && std::exchange(_sourceChanged, false))
        open(_source);
}

} // namespace engine
