#include "Canvas.h"

#include "Effort.h"
#include "Ink.h"

#include <QPaintEngine>

namespace runtime::movies {
namespace {

// Beyond this the painter takes long detours, or gives up.
constexpr qreal FarthestPixel = 16000;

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

bool isNear(const QPainterPath& path)
{
    return QRectF(-FarthestPixel, -FarthestPixel, 2 * FarthestPixel, 2 * FarthestPixel)
        .contains(path.controlPointRect());
}

// A painter takes long over each edge that has many others on its left. A line has two of them, and one
// around each corner.
bool isIntricate(const QPainterPath& path, qreal lineWidth = 0)
{
    constexpr double MostEdges = 16; // on one row of pixels
    const double edges = effort::Way(path).down + path.elementCount() * lineWidth;
    return edges > MostEdges * (path.controlPointRect().height() + lineWidth);
}

} // namespace

Canvas::Canvas(QPainter& painter, const QRectF& seen, Kind kind)
    : _painter(painter)
    , _seen(seen)
    , _kind(kind)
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
    auto own = ownPath(path, toDevice);
    if (!hasPixels() || (isNear(own) && !isIntricate(own)))
        _painter.fillPath(own, brush);
    else
        ink(own, brush);
}

void Canvas::stroke(const QPainterPath& path, const QTransform& toDevice, const QPen& pen) const
{
    const auto own = ownPath(path, toDevice);
    if (!hasPixels() || (isNear(own) && !isIntricate(own, pen.widthF()))) {
        _painter.strokePath(own, pen);
        return;
    }
    auto outline = QPainterPathStroker(pen).createStroke(own);
    outline.setFillRule(Qt::WindingFill);
    ink(outline, pen.brush());
}

void Canvas::ink(QPainterPath& path, const QBrush& brush) const
{
    constexpr qreal Tolerance = 0.1;
    const auto lines = Ink::linesOf(path, Tolerance);
    const auto box = path.controlPointRect();
    const auto rule = path.fillRule();
    path = {}; // a large one would be in memory twice
    Ink(_painter, _seen, brush, rule).add(lines, {}, box);
}

bool Canvas::clip(const QPainterPath& path, const QTransform& toDevice) const
{
    const auto own = ownPath(path, toDevice);
    if (hasPixels() && (!isNear(own) || isIntricate(own)))
        return false;
    _painter.setClipPath(own, Qt::IntersectClip);
    return true;
}

} // namespace runtime::movies
