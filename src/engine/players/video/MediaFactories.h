/*
 * Names the factories for video and audio windows, which share VideoDataRequest but have different
 * result events. Video uses the plain WindowFactory; audio has a mediator of its own, only to
 * place its window near the pointer.
 */
#pragma once

#include "engine/players/frame/WindowFactory.h"
#include "engine/players/frame/WindowSkin.h"
#include "engine/players/video/AudioView.h"
#include "engine/players/video/VideoView.h"
#include "engine/requests/VideoDataRequest.h"

namespace engine {

using VideoFactory = WindowFactory<VideoView, VideoDataRequest, BookApplicationEvent::VIDEO_DATA_RESULT>;

// Found by the same request as a film.
class AudioMediator
    : public WindowMediator<AudioView, VideoDataRequest, BookApplicationEvent::AUDIO_DATA_RESULT> {
    void placeView(PlayerView& view) const override { placeNearPointer(view); }
};

using AudioFactory = PlayerFactoryFor<AudioMediator>;

} // namespace engine
