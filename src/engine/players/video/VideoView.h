#pragma once

#include "engine/media/player/TovrinMediaPlayer.h"
#include "engine/players/frame/WindowView.h"

namespace engine {

// Shows a film over the page. With a skin that has no player, the host's web view plays it.
class VideoView : public WindowView {
public:
    runtime::SkinPart<TovrinMediaPlayer> mediaPlayer{ *this, "mediaPlayer" };

    VideoView();
    QStringList styleClasses() const override { return { "VideoView" }; }
    void dispose() override;

protected:
    void showData() override;
    void clickClose() override;
};

} // namespace engine
