#include "engine/players/video/AudioView.h"

#include "engine/players/video/MediaWindowSkins.h"
#include "engine/text/TagConverter.h"

#include <algorithm>

using namespace runtime;

namespace engine {

AudioView::AudioView()
{
    addMediaWindowSkins();
}

void AudioView::joinedStage()
{
    WindowView::joinedStage();
    parent()->listen(view::Resize, this, &AudioView::stayInSight);
}

// A tablet that is turned leaves no room where the window was.
void AudioView::stayInSight()
{
    if (!stage())
        return;
    const auto room = parent()->size() - size();
    wish({ .left = std::clamp(x(), 0.0, std::max(0.0, room.width())),
        .top = std::clamp(y(), 0.0, std::max(0.0, room.height())) });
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
