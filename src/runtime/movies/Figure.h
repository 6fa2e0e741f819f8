#pragma once

#include "runtime/movies/Canvas.h"
#include "runtime/movies/ColorChange.h"
#include "runtime/movies/Effort.h"

namespace runtime::movies {

// Something that a movie shows, ready to be drawn as often as it is placed, from any thread. Its units
// are twips.
class Figure {
public:
    virtual ~Figure() = default;

    virtual QRectF bounds() const = 0;
    virtual QPainterPath outline() const { return {}; } // none: only its picture tells where it is
    virtual double effort(double scale) const = 0; // of drawing it at so many pixels a unit
    virtual void draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const = 0;
};

using FigurePtr = std::shared_ptr<const Figure>;

} // namespace runtime::movies
