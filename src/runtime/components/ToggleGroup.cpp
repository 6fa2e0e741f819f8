/*
 * Keeps toggles exclusive by listening to the change of each and setting the others through
 * setSelected(), which sends nothing and so starts no loop. Toggles are held weakly, and those
 * that are gone are passed over.
 */
#include "runtime/components/ToggleGroup.h"

namespace runtime {

void ToggleGroup::add(ToggleButton& toggle)
{
    toggle.setStaysOn(true);
    _toggles.push_back(toggle.weak_from_this());
    toggle.listen(toggle::Change, this,
        [this, &toggle] {
            // A toggle that went off is ignored, so with setStaysOn(false) none may be on.
            if (toggle.isSelected())
                select(&toggle);
        },
        { .priority = 1000 });
}

ToggleButton* ToggleGroup::selected() const
{
    for (const auto& weak : _toggles) {
        auto* toggle = dynamic_cast<ToggleButton*>(weak.lock().get());
        if (toggle && toggle->isSelected())
            return toggle;
    }
    return nullptr;
}

void ToggleGroup::select(const ToggleButton* chosen)
{
    for (const auto& weak : _toggles) {
        if (auto* toggle = dynamic_cast<ToggleButton*>(weak.lock().get()))
            toggle->setSelected(toggle == chosen);
    }
}

} // namespace runtime
