/*
 * Computes the outline of a node around its texts, and where a point or a link meets it. The
 * constructor widens the area of the texts to the box of the shape; reach() is the measure on
 * which contains() and edgeTowards() rest.
 */
#include "engine/maps/NodeShape.h"

#include "engine/maps/ConfigApp.h"

#include <QPainter>

#include <cmath>

namespace engine::maps {
namespace {

// Just enough for the corners of the texts to touch the outline. Texts of 100 by 40 give an
// ellipse of about 141 by 57, and a rhomb of 200 by 80.
QMarginsF overhang(Shape shape, QSizeF texts)
{
    constexpr auto margin = ConfigApp::CONTENTS_MARGIN;
    const auto around = [texts](double part) {
        const auto across = texts.width() * part, down = texts.height() * part;
        return QMarginsF(across, down, across, down);
    };
    switch (shape) {
    case Shape::Ellipse:
        return around((std::sqrt(2) - 1) / 2);
    case Shape::Rhomb:
        return around(0.5);
    default:
        return { margin, margin, margin, margin };
    }
}

} // namespace

NodeShape::NodeShape(Shape shape, const QRectF& texts)
    : _shape(shape)
    , _box(texts.marginsAdded(overhang(shape, texts.size())))
{
}

// How many times the way fits between the centre and the edge: 1 is on it, less is outside. In a
// rhomb of 200 by 80, (100, 20) gives 1 / (1 + 0.5), about 0.67.
double NodeShape::reach(QPointF way) const
{
    const auto x = std::abs(way.x()) / (_box.width() / 2), y = std::abs(way.y()) / (_box.height() / 2);
    switch (_shape) {
    case Shape::Ellipse:
        return 1 / std::hypot(x, y);
    case Shape::Rhomb:
        return 1 / (x + y);
    default:
        return 1 / std::max(x, y);
    }
}

bool NodeShape::contains(QPointF point) const
{
    return reach(point - _box.center()) >= 1;
}

QPointF NodeShape::edgeTowards(QPointF point) const
{
    const auto way = point - _box.center();
    // A point inside stays where it is. The centre has no direction: its reach is infinite, and
    // infinity times zero is no number.
    return way.isNull() ? point : _box.center() + way * std::min(1.0, reach(way));
}

void NodeShape::draw(QPainter& painter) const
{
    const auto middle = _box.center();
    if (_shape == Shape::Ellipse)
        painter.drawEllipse(_box);
    else if (_shape == Shape::Rectangle)
        painter.drawRect(_box);
    else
        painter.drawPolygon(QPolygonF{ { middle.x(), _box.top() }, { _box.right(), middle.y() },
            { middle.x(), _box.bottom() }, { _box.left(), middle.y() } });
}

quint32 getColor2(quint32 color)
{
    for (const auto& [color1, color2] : ConfigApp::NODE_COLORS) {
        if (color1 == color)
            return color2;
    }
    // A colour that isn't in the table is its own second colour.
    return color;
}

} // namespace engine::maps
