#pragma once

#include "runtime/movies/PictureFill.h"

#include <QBrush>

namespace runtime::movies {

// What an area or a line of a shape is painted with.
class Paint {
public:
    Paint(const QBrush& brush = Qt::transparent); // a colour, or a gradient in the units of the shape
    Paint(PictureFill picture);

    const PictureFill& picture() const { return _picture; }
    double effort() const; // nanoseconds a pixel
    QBrush brush(const QTransform& toDevice, const ColorChange& change) const;

private:
    QBrush _brush;
    PictureFill _picture;
};

} // namespace runtime::movies
