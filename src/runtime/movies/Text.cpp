/*
 * Keeps runs of glyphs and draws those that the canvas sees. A Glyph prepares its outline once,
 * both as a path and as plain lines for small sizes. Text::add gathers bounds, which draw later
 * uses to skip whole runs and then single glyphs. Places go from glyph to text by the run's scale
 * and point, then by _toFigure, then to the device.
 */
#include "Text.h"

#include "Ink.h"

#include <cmath>

namespace runtime::movies {

namespace {

constexpr qreal LargestLetter = 32; // in pixels, of those that are drawn by their lines

// One damaged byte can send an outline across a thousand pages, wherever its letter stands.
QRectF around(qreal ems, qreal emSize)
{
    const qreal reach = ems * emSize;
    return { -reach, -reach, 2 * reach, 2 * reach };
}

} // namespace

Glyph::Glyph(const QPainterPath& path, qreal emSize)
    : outline(path)
    , lines(Ink::linesOf(path, emSize / LargestLetter / 4))
    , bounds(path.boundingRect())
    , height(effort::Way(path).down)
{
    constexpr qreal Farthest = 16, Near = 2; // ems; no font file has room for larger ones
    // With an em of 1024, an outline that reaches 20000 units leaves the box of 16384, and its
    // bounds are cut to 2048 each way. The outline itself stays whole.
    isCut = !around(Farthest, emSize).contains(bounds);
    if (isCut)
        bounds &= around(Near, emSize);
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
    // A part keeps its bounds as they are before _toFigure, unlike _bounds; draw maps them by the
    // total.
    _parts.push_back({ std::move(run), bounds });
}

double Text::effort(double scale) const
{
    constexpr double PerCutPixel = 10;
    double sum = 0;
    for (const auto& [run, bounds] : _parts) {
        // The root of the determinant is the mean scale: 2 across and 8 down count as 4.
        const double glyphScale = scale * run.scale * std::sqrt(std::abs(_toFigure.determinant()));
        for (const auto& [glyph, point] : run.places) {
            sum += effort::outline(glyph->outline.elementCount(), glyph->height, glyphScale)
                + effort::area(glyph->bounds, glyphScale, glyph->isCut ? PerCutPixel : 1);
        }
    }
    return sum;
}

void Text::draw(Canvas& canvas, const QTransform& toDevice, const ColorChange& change) const
{
    const auto total = _toFigure * toDevice;
    for (const auto& [run, bounds] : _parts) {
        if (!canvas.sees(total.mapRect(bounds)))
            continue;
        const auto color = change(run.color);
        Ink ink(canvas.painter(), canvas.seen(), color);
        for (const auto& [glyph, point] : run.places) {
            const QTransform toText(run.scale, 0, 0, run.scale, point.x(), point.y());
            const auto toPixels = toText * total;
            const auto box = toPixels.mapRect(glyph->bounds);
            if (!canvas.sees(box))
                continue;
            // Measured on the device, after all scaling. A cut glyph goes to the ink at any size,
            // along with its cut box.
            const bool isSmall = std::max(box.width(), box.height()) <= LargestLetter;
            if (canvas.hasPixels() && (isSmall || glyph->isCut))
                ink.add(glyph->lines, toPixels, box);
            else
                canvas.fill(glyph->outline, toPixels, color);
        }
    }
}

} // namespace runtime::movies
