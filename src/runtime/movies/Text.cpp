#include "Text.h"

#include "Ink.h"

#include <cmath>

namespace runtime::movies {

namespace {

// Exact to a quarter of a pixel on the largest letters that are drawn from them.
QList<QPolygonF> linesOf(const QPainterPath& path, qreal emSize)
{
    const qreal tolerance = emSize / Ink::MostPixels / 4;
    QList<QPolygonF> lines;
    for (int i = 0; i < path.elementCount(); ++i) {
        const QPointF point = path.elementAt(i);
        if (path.elementAt(i).isMoveTo())
            lines.append(QPolygonF());
        if (!path.elementAt(i).isCurveTo()) {
            lines.last().append(point);
            continue;
        }
        const QPointF start = lines.last().last(), other = path.elementAt(i + 1), end = path.elementAt(i + 2);
        const qreal bend = std::max(
            (start - 2 * point + other).manhattanLength(), (point - 2 * other + end).manhattanLength());
        const int pieces = std::clamp(int(std::ceil(std::sqrt(0.75 * bend / tolerance))), 1, 16);
        for (int piece = 1; piece <= pieces; ++piece) {
            const qreal t = qreal(piece) / pieces, u = 1 - t;
            lines.last().append(
                u * u * u * start + 3 * u * u * t * point + 3 * u * t * t * other + t * t * t * end);
        }
        i += 2;
    }
    return lines;
}

} // namespace

Glyph::Glyph(const QPainterPath& path, qreal emSize)
    : outline(path)
    , lines(linesOf(path, emSize))
    , bounds(path.boundingRect())
{
}

Text::Text(const QTransform& toFigure)
    : _toFigure(toFigure)
{
}

void Text::add(Run run)
{
    QRectF bounds;
    for (const auto& [glyph, point] : run.places) {
        const auto box = glyph->bounds;
        bounds |= QRectF(box.topLeft() * run.scale + point, box.size() * run.scale);
    }
    _bounds |= _toFigure.mapRect(bounds);
    _parts.push_back({ std::move(run), bounds });
}

void Text::draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const
{
    const auto total = _toFigure * toDevice;
    for (const auto& [run, bounds] : _parts) {
        if (!canvas.sees(total.mapRect(bounds)))
            continue;
        const auto color = change(run.color);
        Ink ink(canvas.painter(), color);
        for (const auto& [glyph, point] : run.places) {
            const QTransform toText(run.scale, 0, 0, run.scale, point.x(), point.y());
            const auto toPixels = toText * total;
            const auto box = toPixels.mapRect(glyph->bounds);
            if (!canvas.sees(box))
                continue;
            if (canvas.hasPixels() && std::max(box.width(), box.height()) <= Ink::MostPixels)
                ink.add(glyph->lines, toPixels, box);
            else
                canvas.fill(glyph->outline, toPixels, color);
        }
    }
}

} // namespace runtime::movies
