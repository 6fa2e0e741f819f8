/*
 * Keeps areas and lines in the order they are painted. add() works out the bounds of each part and
 * the figures for its cost once, so that effort() only has to scale and sum them. draw() walks the
 * parts in order, skips those the canvas doesn't see, and lets std::visit pick the drawing
 * function for an area or a line. The width of a line is settled only there, because it depends on
 * the transform.
 */
#include "Shape.h"

#include "Twips.h"

#include <cmath>

namespace runtime::movies {
namespace {

// How much thicker a line gets, evenly, however unevenly its shape grows.
qreal growth(const Shape::Line& line, const QTransform& toDevice)
{
    const qreal a = toDevice.m11(), b = toDevice.m12(), c = toDevice.m21(), d = toDevice.m22();
    // The point (1, 1) goes to (a + c, b + d), and its distance over the square root of 2 is a
    // mean growth. For scales of 3 across and 4 down that is 5 / 1.41, or about 3.5. A line that
    // grows neither way has a growth of 1 and keeps its width in pixels.
    if (line.growsAcross && line.growsDown)
        return std::hypot(a + c, b + d) / M_SQRT2 * TwipsPerPixel;
    if (line.growsAcross)
        return std::abs(a + c) * TwipsPerPixel;
    return line.growsDown ? std::abs(b + d) * TwipsPerPixel : 1;
}

qreal widthOf(const Shape::Line& line, const QTransform& toDevice)
{
    // However small the shape gets, its lines stay at least 1 wide and don't fade away.
    constexpr qreal Least = 1, Most = 32000;
    return std::clamp(line.pen.widthF() / TwipsPerPixel * growth(line, toDevice), Least, Most);
}

void draw(const Shape::Area& area, Canvas& canvas, const QTransform& toDevice, const ColorChange& change)
{
    const auto& picture = area.paint.picture();
    // Set for each area anew, since the painter keeps the hint of the one before.
    canvas.painter().setRenderHint(QPainter::SmoothPixmapTransform, picture.isSmooth);
    if (picture.bitmap && !picture.isTiled) {
        picture.draw(canvas, area.path, toDevice, change);
        return;
    }
    const auto brush = area.paint.brush(toDevice, change);
    // A thin line under the edges shared with later areas closes the gaps that smooth edges would
    // leave. With a see-through brush it would show as a darker rim, so it is left out.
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
    // Measured before the area is moved into its part.
    const auto bounds = area.path.boundingRect();
    const int edges = area.path.elementCount() + area.seams.elementCount();
    const double height = effort::Way(area.path).down + effort::Way(area.seams).down;
    add(Part{ std::move(area), bounds, double(edges), height, bounds.width() * bounds.height() });
}

void Shape::add(Line line)
{
    // At least one pixel, as widthOf() draws nothing thinner, and further for mitred corners: a
    // pen 100 wide with a miter limit of 3 reaches 300.
    const qreal reach = std::max<qreal>(TwipsPerPixel, line.pen.widthF())
        * (line.pen.joinStyle() == Qt::MiterJoin ? std::max(1.0, line.pen.miterLimit()) : 1);
    const auto bounds = line.path.boundingRect().adjusted(-reach, -reach, reach, reach);
    // Its two sides, and a corner or a round end at each point.
    const double corners = line.path.elementCount();
    const effort::Way way(line.path);
    const double height = 2 * way.down + 3 * corners * reach;
    // A rough size: the way along the line, longer by one reach for each point, times twice the
    // reach. A level line of 100 with 2 points and a reach of 20 counts (100 + 40) * 40 = 5,600.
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
        // Bounds include the reach of lines, so a line isn't dropped while its edge still shows.
        if (!canvas.sees(toDevice.mapRect(part.bounds)))
            continue;
        std::visit([&](const auto& what) { movies::draw(what, canvas, toDevice, change); }, part.what);
    }
}

} // namespace runtime::movies
