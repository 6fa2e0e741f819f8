#pragma once

#include <QPainter>

namespace runtime::movies {

// Where figures are drawn: always in the pixels of the device, so that lines keep their least width and
// the painter has nothing left to turn.
class Canvas {
public:
    enum class Kind { Page, Layer };

    Canvas(QPainter& painter, const QRectF& seen, Kind kind = Kind::Page);

    QPainter& painter() const { return _painter; }
    const QRectF& seen() const { return _seen; }
    Kind kind() const { return _kind; }
    bool sees(const QRectF& box) const;
    bool hasPixels() const; // of its own unit; printers have none

    // Brushes and pens are those of the device.
    void fill(const QPainterPath& path, const QTransform& toDevice, const QBrush& brush) const;
    void stroke(const QPainterPath& path, const QTransform& toDevice, const QPen& pen) const;
    bool clip(const QPainterPath& path, const QTransform& toDevice) const; // false when that takes too long

private:
    void ink(QPainterPath& path, const QBrush& brush) const; // which it empties

    QPainter& _painter;
    QRectF _seen;
    Kind _kind;
};

} // namespace runtime::movies
