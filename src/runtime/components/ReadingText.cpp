/*
 * Finds the height of a breaking text in two rounds: measure() uses the width of the last layout,
 * and layOut() asks for a new measuring when that width has changed.
 */
#include "runtime/components/ReadingText.h"

namespace runtime {

void ReadingText::formChanged()
{
    invalidateSize();
    invalidateLayout();
    redraw();
}

QSizeF ReadingText::measure()
{
    auto size = naturalSize();
    const auto most = isSet(wish().width) ? wish().width : wish().maxWidth;
    const auto width = std::min(isSet(_lastWidth) ? _lastWidth : size.width(), most);
    // At its natural width or more the text keeps its natural height.
    if (mayBreak() && width < size.width() && width > 0)
        size.setHeight(heightFor(width));
    return size;
}

void ReadingText::layOut(QSizeF size)
{
    const bool isNew = _lastWidth != size.width();
    _lastWidth = size.width();
    if (isNew && mayBreak())
        invalidateSize();
}

} // namespace runtime
