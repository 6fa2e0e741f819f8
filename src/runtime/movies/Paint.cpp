/*
 * Holds either a brush or a picture and makes a brush for the device out of it; where a bitmap is
 * set, it wins. A colour change goes to the plain colour, to every stop of a gradient, or on to
 * the picture.
 */
#include "Paint.h"

namespace runtime::movies {

Paint::Paint(const QBrush& brush)
    : _brush(brush)
{
}

Paint::Paint(PictureFill picture)
    : _picture(std::move(picture))
{
}

double Paint::effort() const
{
    return _picture.bitmap ? 3 : _brush.gradient() ? 2 : _brush.isOpaque() ? 0.25 : 1;
}

QBrush Paint::brush(const QTransform& toDevice, const ColorChange& change) const
{
    if (_picture.bitmap)
        return _picture.brush(toDevice, change);
    if (!_brush.gradient())
        return change(_brush.color());
    auto gradient = *_brush.gradient();
    if (!change.isNone()) {
        auto stops = gradient.stops();
        for (auto& [place, color] : stops)
            color = change(color);
        gradient.setStops(stops);
    }
    QBrush brush(gradient);
    // The gradient's own matrix comes first, then the way to the device.
    brush.setTransform(_brush.transform() * toDevice);
    return brush;
}

} // namespace runtime::movies
