/*
 * Turns clicks on the tool buttons into toggle events and switches the other tools off when one
 * goes on.
 */
#include "engine/viewer/bars/BookToolsView.h"

using namespace runtime;

namespace engine {

void BookToolsView::partAdded(const PartSlot& part)
{
    for (const auto& tool : _tools) {
        if (part == tool.button)
            tool.button->listen(pointer::Click, this, [this, &tool] { onClick(tool); });
    }
}

void BookToolsView::onClick(const Tool& tool)
{
    selectButton(tool.button.get());
    dispatch(BookNavigationEvent::toggle(tool.toggles, tool.button->isSelected()));
}

void BookToolsView::selectButton(ToggleButton* button)
{
    // A tool that was just switched off leaves the others alone.
    if (button && !button->isSelected())
        return;

    // All others are off before the first event goes out, so its listeners find at most one button
    // on.
    for (const auto& tool : _tools) {
        if (tool.button && tool.button.get() != button)
            tool.button->setSelected(false);
    }
    for (const auto& tool : _tools) {
        if (tool.button && tool.button.get() != button)
            dispatch(BookNavigationEvent::toggle(tool.toggles, false));
    }
}

} // namespace engine
