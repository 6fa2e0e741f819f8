/*
 * Clamps a value to 0 to 1 and paints it as a bar over a track of full width.
 */
#include "runtime/components/ProgressBar.h"

#include "runtime/looks/PlatePainter.h"

#include <algorithm>

namespace runtime {

void ProgressBar::setValue(double value)
{
    value = isSet(value) ? std::clamp(value, 0.0, 1.0) : 0;
    if (std::exchange(_value, value) != value)
        redraw();
}

void ProgressBar::draw(QPainter& painter)
{
    drawPlate(painter, box(), theme::Hairline, Round);
    // Never narrower than high, to leave room for the round ends: 0.01 of 120 by 8 gives 8, not
    // 1.2.
    if (_value > 0)
        drawPlate(painter, { 0, 0, std::max(height(), width() * _value), height() }, theme::Accent, Round);
}

} // namespace runtime
