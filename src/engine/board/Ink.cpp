/*
 * Turns a record into paths, a pen and a colour in board pixels, once, so that painting it and
 * finding it under a finger need no parsing. Ink::of does all the reading and gives null where the
 * data has no usable points or box; afterwards the ink is shared as const. A shape fills _body
 * alone, while a line fills _line and puts its arrow heads in _body. InkPicture paints a list of
 * such inks in order, each shifted to its place.
 */
#include "engine/board/Ink.h"

#include "runtime/views/Distance.h"

#include <algorithm>
#include <cmath>

using namespace runtime;

namespace engine {
namespace {

constexpr double HeadLength = 15, HeadWidth = 16; // of an arrow, in pixels
constexpr double Reach = 10; // beside a line a finger still means it
constexpr double ThickestLine = 1000;

} // namespace

Ink::Ptr Ink::of(const DrawRecord& record, const BoardScale& scale)
{
    auto ink = std::make_shared<Ink>();
    ink->_color = readColor(record.colorType);
    const auto alpha = readNumber(record.alphaType);
    // A missing alpha reads as 0 and makes the ink invisible. NaN fails the comparison and ends
    // there, too.
    ink->_color.setAlphaF(float(alpha > 0 ? std::min(alpha, 1.0) : 0));

    if (record.isShape()) {
        const auto box = readBox(record.drawData);
        if (!box)
            return nullptr;
        const auto area = scale.toPixels(*box).normalized();
        record.type == DrawRecord::Round ? ink->_body.addEllipse(area) : ink->_body.addRect(area);
        ink->_area = area;
        return ink;
    }

    auto points = readPoints(record.drawData);
    if (points.empty())
        return nullptr;
    for (auto& point : points)
        point = scale.toPixels(point);
    const auto size = readNumber(record.lineSize);
    // Fractions are cut, so 2.7 draws as 2 and 0.5 as 0, which Qt paints as a hairline.
    ink->_pen = QPen(ink->_color, size > 0 ? std::min(std::trunc(size), ThickestLine) : 0, Qt::SolidLine,
        Qt::RoundCap, Qt::RoundJoin);
    ink->_line.moveTo(points.front());
    for (const auto& point : points)
        ink->_line.lineTo(point);
    if (points.size() > 1) {
        // lineTo ignores a point equal to the last one, so a tap that gave the same point twice
        // has left just the start.
        if (ink->_line.elementCount() == 1)
            ink->_line.lineTo(points.front() + QPointF(0.01, 0)); // a tap of the pencil makes a dot
        if (record.lineType == "double")
            ink->addHead(points.front(), points[1]);
        if (record.lineType == "double" || record.lineType == "single")
            ink->addHead(points.back(), points[points.size() - 2]);
    }
    const auto reach = ink->_pen.widthF() / 2 + 1;
    ink->_area = (ink->_line.controlPointRect() | ink->_body.controlPointRect())
                     .adjusted(-reach, -reach, reach, reach);
    return ink;
}

void Ink::addHead(QPointF tip, QPointF from)
{
    auto way = tip - from;
    const auto length = std::hypot(way.x(), way.y());
    // Two equal points have no direction, and the head then points right. From (0, 50) to a tip at
    // (100, 50) the base lies at x 85, with its corners at y 58 and 42.
    way = length > 0 ? way / length : QPointF(1, 0);
    const auto base = tip - HeadLength * way;
    const auto side = HeadWidth / 2 * QPointF(-way.y(), way.x());
    _body.addPolygon(QPolygonF({ tip, base + side, base - side, tip }));
}

bool Ink::isAt(QPointF point) const
{
    if (!_area.adjusted(-Reach, -Reach, Reach, Reach).contains(point))
        return false;
    if (_body.contains(point))
        return true;
    for (int end = 1; end < _line.elementCount(); ++end) {
        const QLineF segment(_line.elementAt(end - 1), _line.elementAt(end));
        if (distanceToLine(point, segment) <= _pen.widthF() / 2 + Reach)
            return true;
    }
    return false;
}

QPainter::CompositionMode Ink::mode() const
{
    return _color.alpha() < 255 ? QPainter::CompositionMode_Multiply : QPainter::CompositionMode_SourceOver;
}

void Ink::paint(QPainter& painter) const
{
    if (!_line.isEmpty())
        painter.strokePath(_line, _pen);
    if (_body.isEmpty())
        return;
    painter.fillPath(_body, _color);
    if (_pen.style() != Qt::NoPen)
        painter.strokePath(_body, _pen);
}

// ---- The picture

InkPicture::InkPicture(QSizeF size, std::vector<Element> elements)
    : _size(size)
    , _elements(std::move(elements))
    , _blends(std::any_of(_elements.begin(), _elements.end(),
          [](const Element& element) { return element.ink->mode() != QPainter::CompositionMode_SourceOver; }))
{
}

bool InkPicture::has(int number) const
{
    return std::any_of(_elements.begin(), _elements.end(),
        [number](const Element& element) { return element.number == number; });
}

void InkPicture::draw(QPainter& painter) const
{
    for (const auto& [number, ink, place] : _elements) {
        painter.setCompositionMode(ink->mode());
        painter.translate(place);
        ink->paint(painter);
        painter.translate(-place);
    }
}

} // namespace engine
