/*
 * Redraws the view for each new picture of its player, and measures it anew once a file is ready.
 */
#include "runtime/media/VideoDisplay.h"

namespace runtime {

VideoDisplay::VideoDisplay()
{
    _media->listen(media::PictureChange, this, [this] { redraw(); });
    _media->listen(media::Ready, this, [this] {
        invalidateSize();
        redraw();
    });
}

void VideoDisplay::draw(QPainter& painter)
{
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(box(), _media->picture());
}

} // namespace runtime
