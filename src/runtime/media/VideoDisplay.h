#pragma once

#include "runtime/media/MediaPlayer.h"
#include "runtime/views/View.h"

namespace runtime {

// Shows the pictures of a film, stretched to its box; for sounds it is there and shows nothing.
class VideoDisplay : public View {
public:
    VideoDisplay();

    MediaPlayer& media() const { return *_media; }

protected:
    QSizeF measure() override { return _media->pictureSize(); }
    void draw(QPainter& painter) override;

private:
    std::shared_ptr<MediaPlayer> _media = std::make_shared<MediaPlayer>();
};

} // namespace runtime
