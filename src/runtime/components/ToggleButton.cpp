/*
 * Flips on the press or on the release, as _actsOnPress decides. Both lead to flip(), which sends
 * the change; setSelected() only stores the value and refreshes the skin.
 */
#include "runtime/components/ToggleButton.h"

namespace runtime {

void ToggleButton::setSelected(bool selected)
{
    if (std::exchange(_selected, selected) != selected)
        invalidateSkinState();
}

void ToggleButton::pressed()
{
    if (_actsOnPress)
        flip();
}

void ToggleButton::released()
{
    if (!_actsOnPress)
        flip();
}

void ToggleButton::flip()
{
    if (_selected && _staysOn)
        return;
    setSelected(!_selected);
    dispatch(toggle::Change);
}

} // namespace runtime
