/*
 * Takes over the index and selection that RowPanel assigns, and paints the selection colour while
 * the row is both selected and highlighted.
 */
#include "runtime/components/ListRow.h"

#include "runtime/looks/Theme.h"

#include <QPainter>

namespace runtime {

void ListRow::setHighlighted(bool highlighted)
{
    _isHighlighted = highlighted;
    redraw();
}

void ListRow::setState(int index, bool isSelected)
{
    // Taken before the early return, since a reused row can change its index alone.
    _index = index;
    if (std::exchange(_isSelected, isSelected) == isSelected)
        return;
    redraw();
    selectedChanged();
}

void ListRow::draw(QPainter& painter)
{
    if (_isSelected && _isHighlighted)
        painter.fillRect(box(), theme::Selection);
}

} // namespace runtime
