#include "Canvas.h"

namespace runtime::movies {
namespace {

// Beyond this the painter takes long detours, or gives up.
constexpr qreal FarthestPixel = 16000;

enum class Side { Left, Top, Right, Bottom };

bool isInside(QPointF point, Side side, const QRectF& box)
{
    switch (side) {
    case Side::Left:
        return point.x() >= box.left();
    case Side::Top:
        return point.y() >= box.top();
    case Side::Right:
        return point.x() <= box.right();
    case Side::Bottom:
        return point.y() <= box.bottom();
    }
    return true;
}

QPointF crossing(QPointF from, QPointF to, Side side, const QRectF& box)
{
    const QPointF way = to - from;
    const bool isAcross = side == Side::Left || side == Side::Right;
    const qreal edge = side == Side::Left ? box.left()
        : side == Side::Right             ? box.right()
        : side == Side::Top               ? box.top()
                                          : box.bottom();
    const qreal part = isAcross ? (edge - from.x()) / way.x() : (edge - from.y()) / way.y();
    return from + way * part;
}

QPolygonF cut(const QPolygonF& polygon, Side side, const QRectF& box)
{
    QPolygonF kept;
    for (qsizetype i = 0; i < polygon.size(); ++i) {
        const QPointF from = polygon[i], to = polygon[(i + 1) % polygon.size()];
        if (isInside(from, side, box))
            kept.append(from);
        if (isInside(from, side, box) != isInside(to, side, box))
            kept.append(crossing(from, to, side, box));
    }
    return kept;
}

// The same area within the box; what lies outside of it may run along its edges.
QPainterPath cut(const QPainterPath& path, const QRectF& box)
{
    QPainterPath kept;
    kept.setFillRule(path.fillRule());
    for (auto polygon : path.toSubpathPolygons()) {
        for (auto side : { Side::Left, Side::Top, Side::Right, Side::Bottom })
            polygon = cut(polygon, side, box);
        kept.addPolygon(polygon);
    }
    return kept;
}

// A painter keeps notes in the path that it draws, which other threads may be drawing as well.
QPainterPath ownPath(const QPainterPath& path, const QTransform& toDevice)
{
    auto own = toDevice.map(path);
    if (toDevice.type() <= QTransform::TxTranslate && !own.isEmpty()) {
        const QPointF start = own.elementAt(0);
        own.setElementPositionAt(0, start.x(), start.y());
    }
    return own;
}

bool isNear(const QPainterPath& path, qreal reach)
{
    const qreal farthest = FarthestPixel - reach;
    return QRectF(-farthest, -farthest, 2 * farthest, 2 * farthest).contains(path.controlPointRect());
}

} // namespace

Canvas::Canvas(QPainter& painter, const QRectF& seen)
    : _painter(painter)
    , _seen(seen)
{
}

bool Canvas::sees(const QRectF& box) const
{
    return box.left() < _seen.right() && box.right() > _seen.left() && box.top() < _seen.bottom()
        && box.bottom() > _seen.top();
}

bool Canvas::hasPixels() const
{
    return _painter.paintEngine()->type() == QPaintEngine::Raster
        && _painter.device()->devicePixelRatio() == 1;
}

void Canvas::fill(const QPainterPath& path, const QTransform& toDevice, const QBrush& brush) const
{
    _painter.fillPath(area(path, toDevice), brush);
}

void Canvas::stroke(const QPainterPath& path, const QTransform& toDevice, const QPen& pen) const
{
    const auto own = ownPath(path, toDevice);
    if (isNear(own, pen.widthF() * std::max(1.0, pen.miterLimit()))) {
        _painter.strokePath(own, pen);
        return;
    }
    auto outline = QPainterPathStroker(pen).createStroke(own);
    outline.setFillRule(Qt::WindingFill);
    fill(outline, QTransform(), pen.brush());
}

void Canvas::clip(const QPainterPath& path, const QTransform& toDevice) const
{
    _painter.setClipPath(area(path, toDevice), Qt::IntersectClip);
}

QPainterPath Canvas::area(const QPainterPath& path, const QTransform& toDevice) const
{
    const auto own = ownPath(path, toDevice);
    return isNear(own, 0) ? own : cut(own, _seen.adjusted(-2, -2, 2, 2));
}

} // namespace runtime::movies
