#pragma once

#include "runtime/movies/Bitmap.h"
#include "runtime/movies/Canvas.h"
#include "runtime/movies/ColorChange.h"

namespace runtime::movies {

// A picture that fills an area of a shape: once, or again and again.
struct PictureFill {
    BitmapPtr bitmap;
    QTransform toShape;
    bool isTiled = false;
    bool isSmooth = true;

    QBrush brush(const QTransform& toDevice, const ColorChange& change) const;

    // The picture once, with its outermost pixels as far beyond it as the area reaches.
    void draw(Canvas& canvas, const QPainterPath& area, const QTransform& toDevice,
        const ColorChange& change) const;

private:
    bool isFilling(const QPainterPath& area) const;
};

} // namespace runtime::movies
