#include "Shape.h"

#include "Twips.h"

#include <cmath>

namespace runtime::movies {
namespace {

// The width of a line in the device. It grows evenly, however unevenly its shape does.
qreal widthOf(const Shape::Line& line, const QTransform& toDevice)
{
    constexpr qreal Least = 1, Most = 32000;
    const auto across = QPointF(toDevice.m11(), toDevice.m12()) * TwipsPerPixel;
    const auto down = QPointF(toDevice.m21(), toDevice.m22()) * TwipsPerPixel;
    const qreal wide = line.growsAcross ? QPointF::dotProduct(across, across) : 1;
    const qreal high = line.growsDown ? QPointF::dotProduct(down, down) : 1;
    return std::clamp(line.pen.widthF() / TwipsPerPixel * std::sqrt((wide + high) / 2), Least, Most);
}

void draw(const Shape::Area& area, Canvas& canvas, const QTransform& toDevice, const ColorChange& change)
{
    const auto& picture = area.paint.picture();
    canvas.painter().setRenderHint(QPainter::SmoothPixmapTransform, picture.isSmooth);
    if (picture.bitmap && !picture.isTiled) {
        picture.draw(canvas, area.path, toDevice, change);
        return;
    }
    const auto brush = area.paint.brush(toDevice, change);
    if (!area.seams.isEmpty() && brush.isOpaque())
        canvas.stroke(area.seams, toDevice, QPen(brush, 1, Qt::SolidLine, Qt::FlatCap, Qt::BevelJoin));
    canvas.fill(area.path, toDevice, brush);
}

void draw(const Shape::Line& line, Canvas& canvas, const QTransform& toDevice, const ColorChange& change)
{
    auto pen = line.pen;
    pen.setBrush(line.paint.brush(toDevice, change));
    pen.setWidthF(widthOf(line, toDevice));
    canvas.stroke(line.path, toDevice, pen);
}

} // namespace

void Shape::add(Area area)
{
    const auto bounds = area.path.boundingRect();
    const int edges = area.path.elementCount() + area.seams.elementCount();
    const double height = effort::Way(area.path).down + effort::Way(area.seams).down;
    add(Part{ std::move(area), bounds, double(edges), height, bounds.width() * bounds.height() });
}

void Shape::add(Line line)
{
    const qreal reach = std::max<qreal>(TwipsPerPixel, line.pen.widthF())
        * (line.pen.joinStyle() == Qt::MiterJoin ? std::max(1.0, line.pen.miterLimit()) : 1);
    const auto bounds = line.path.boundingRect().adjusted(-reach, -reach, reach, reach);
    // Its two sides, and a corner or a round end at each point.
    const double corners = line.path.elementCount();
    const effort::Way way(line.path);
    const double height = 2 * way.down + 3 * corners * reach;
    const double area = (way.across + way.down + corners * reach) * 2 * reach;
    add(Part{ std::move(line), bounds, 20 * corners, height, area });
}

void Shape::add(Part part)
{
    _bounds |= part.bounds;
    _parts.push_back(std::move(part));
}

QPainterPath Shape::outline() const
{
    QPainterPath outline;
    for (const auto& part : _parts) {
        if (const auto* area = std::get_if<Area>(&part.what)) {
            outline.setFillRule(area->path.fillRule());
            outline.addPath(area->path);
        }
    }
    return outline;
}

double Shape::effort(double scale) const
{
    double sum = 0;
    for (const auto& part : _parts) {
        const double perPixel = std::visit([](const auto& what) { return what.paint.effort(); }, part.what);
        sum += effort::outline(part.edges, part.height, scale) + effort::area(part.area, scale, perPixel);
    }
    return sum;
}

void Shape::draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const
{
    for (const auto& part : _parts) {
        if (!canvas.sees(toDevice.mapRect(part.bounds)))
            continue;
        std::visit([&](const auto& what) { movies::draw(what, canvas, toDevice, change); }, part.what);
    }
}

} // namespace runtime::movies
