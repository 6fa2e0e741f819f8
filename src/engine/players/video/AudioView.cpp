#include "engine/players/video/AudioView.h"

#include "engine/players/video/MediaWindowSkins.h"
#include "engine/text/TagConverter.h"

using namespace runtime;

namespace engine {

AudioView::AudioView()
{
    addMediaWindowSkins();
}

void AudioView::showData()
{
    const auto title = TagConverter::getTextFlowFromString(data()["title"].toText()); // the player's is plain
    mediaPlayer->setTitle(title ? title->text() : QString());
    mediaPlayer->setSource(data()["source"].toText());
}

void AudioView::dispose()
{
    if (mediaPlayer)
        mediaPlayer->dispose();
}

} // namespace engine
