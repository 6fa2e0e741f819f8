#pragma once

#include "runtime/movies/BitWriter.h"

#include <QPainterPath>

namespace runtime::movies {

// Writes paths as the edges of a shape or a glyph: straight ones, and curves with one control point.
class OutlineWriter {
public:
    // Numbers of styles, 0 for none.
    OutlineWriter(BitWriter& writer, int fill, int line);

    // In the shape's own units. Curves stray from the path by half a unit at most.
    void add(const QPainterPath& path);
    void end();

private:
    void moveTo(QPoint point);
    void lineTo(QPoint point);
    void curveTo(QPoint control, QPoint point);
    void cubicTo(QPointF first, QPointF second, QPointF point);

    BitWriter& _writer;
    int _fill;
    int _line;
    bool _hasStyle = false;
    QPoint _place;
};

} // namespace runtime::movies
