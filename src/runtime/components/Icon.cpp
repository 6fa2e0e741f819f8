/*
 * Paints a named pictogram into the view's box; a new name or colour asks for a redraw only when
 * it differs, and neither changes the measured size.
 */
#include "runtime/components/Icon.h"

#include "runtime/looks/Pictogram.h"

namespace runtime {

Icon::Icon(QString pictogram, double size, QColor color)
    : _pictogram(std::move(pictogram))
    , _natural(size)
    , _color(color)
{
}

void Icon::setPictogram(const QString& pictogram)
{
    if (std::exchange(_pictogram, pictogram) != pictogram)
        redraw();
}

void Icon::setColor(QColor color)
{
    if (std::exchange(_color, color) != color)
        redraw();
}

void Icon::draw(QPainter& painter)
{
    if (!_pictogram.isEmpty())
        pictogram::draw(painter, _pictogram, box(), _color);
}

} // namespace runtime
