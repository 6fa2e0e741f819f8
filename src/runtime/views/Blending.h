#pragma once

#include "runtime/views/Filter.h"

#include <QPainter>

#include <functional>

namespace runtime {

// How something that was painted on its own, as one picture, meets what lies beneath.
struct Blending {
    double alpha = 1;
    QPainter::CompositionMode mode = QPainter::CompositionMode_SourceOver;
    Filters filters; // in the painter's units, and turned with them
};

// Paints the area, which is in the painter's units, as one picture. It has the pixels of the painter's
// device, and only those that will be seen. The inner painter paints in the same units.
void paintAsOne(QPainter& painter, const QRectF& area, const Blending& blending,
    const std::function<void(QPainter& inner)>& paint);

// Paints the area in pixels, as many as asked for: for a file that would keep its shapes, but not their
// colours.
void paintInPixels(QPainter& painter, const QRectF& area, double pixelsPerInch,
    const std::function<void(QPainter& inner)>& paint);

// Paints what covers some of its ground and multiplies with the rest, from opaque pictures of it on black and
// on white. The painter counts in their pixels.
void paintBetween(QPainter& painter, const QImage& onBlack, const QImage& onWhite);

} // namespace runtime
