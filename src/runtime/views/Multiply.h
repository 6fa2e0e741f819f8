#pragma once

#include <QImage>
#include <QPoint>

class QPainter;

namespace runtime {

// Multiplies a picture with what lies beneath it. The painter counts in the pixels of its device.
void drawMultiplied(QPainter& painter, QPoint corner, const QImage& picture);

// Draws what covers some of its ground and multiplies with the rest, from how it looks on black and on white:
// on any other colour it lies as far between the two. Both are opaque and lie at the corner; only the area is
// drawn.
void drawBetween(
    QPainter& painter, const QRect& area, QPoint corner, const QImage& onBlack, const QImage& onWhite);

} // namespace runtime
