#pragma once

#include <QImage>
#include <QPoint>

class QPainter;

namespace runtime {

// Multiplies a picture with what lies beneath it. The painter counts in the pixels of its device.
void drawMultiplied(QPainter& painter, QPoint corner, const QImage& picture);

} // namespace runtime
