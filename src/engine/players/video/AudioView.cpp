#include "engine/players/video/AudioView.h"

#include "engine/players/video/MediaWindowSkins.h"
#include "engine/text/TagConverter.h"

using namespace runtime;

namespace engine {

AudioView::AudioView()
{
    addMediaWindowSkins();
}

// The sound before ends at once, so that the same one begins again.
void AudioView::setData(const Value& data)
{
    if (data.isNothing() && mediaPlayer)
        mediaPlayer->setSource({});
    WindowView::setData(data);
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
