#pragma once

#include "engine/maps/MapData.h"

class QPainter;

namespace engine::maps {

// The shape around the texts of a node: an ellipse and a rhombus pass through the corners of their box, a
// rectangle lies a little outside it.
class NodeShape {
public:
    NodeShape(Shape shape, const QRectF& texts);

    const QRectF& box() const { return _box; } // all that it covers
    bool contains(QPointF point) const;
    QPointF edgeTowards(QPointF point) const; // where a line from its middle leaves it
    void draw(QPainter& painter) const; // with the painter's pen and brush

private:
    double reach(QPointF way) const; // how often the way from the middle fits into the shape

    Shape _shape;
    QRectF _box;
};

quint32 getColor2(quint32 color); // the light tone of a node's colour; others have none of their own

} // namespace engine::maps
