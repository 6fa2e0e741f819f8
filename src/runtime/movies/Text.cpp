#include "Text.h"

namespace runtime::movies {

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
        for (const auto& [glyph, point] : run.places) {
            const QTransform toText(run.scale, 0, 0, run.scale, point.x(), point.y());
            canvas.fill(glyph->outline, toText * total, color);
        }
    }
}

} // namespace runtime::movies
