#pragma once

#include "runtime/movies/Bitmap.h"
#include "runtime/movies/ColorChange.h"

#include <QBrush>

namespace runtime::movies {

// What an area or a line of a shape is painted with.
class Paint {
public:
    struct Picture {
        BitmapPtr bitmap;
        QTransform toShape;
        bool isTiled = false;
        bool isSmooth = true;
    };

    Paint(const QBrush& brush = Qt::transparent); // a colour, or a gradient in the units of the shape
    Paint(Picture picture);

    const Picture& picture() const { return _picture; }
    bool isOpaque() const;
    QBrush brush(const QTransform& toDevice, const ColorChange& change) const;

private:
    QBrush _brush;
    Picture _picture;
};

} // namespace runtime::movies
