#pragma once

#include "engine/media/player/TovrinMediaPlayer.h"
#include "runtime/components/Skin.h"

namespace engine {

// The film in the middle, with the close button on its corner, or on that of what stands above it.
class VideoViewDefaultSkin : public runtime::Skin {
public:
    explicit VideoViewDefaultSkin(double headHeight = 0)
        : _headHeight(headHeight)
    {
    }

protected:
    void build() override;
    void layOut(QSizeF size) override;
    virtual void placeHead(const QRectF& area) { } // as wide as the film

private:
    void placeAround();

    const double _headHeight;
    std::shared_ptr<TovrinMediaPlayer> _player;
    std::shared_ptr<runtime::Button> _close;
};

void addMediaWindowSkins(); // once, whoever calls

} // namespace engine
