/*
 * Offers the current colour on a toggle and, while that is on, builds a fresh button for every
 * other colour of the subclass's palette; a click hands the colour to setColor, switches the
 * toggle off and empties the range again.
 */
#include "engine/maps/EditPanel.h"

#include "engine/maps/MapSkins.h"

using namespace runtime;

namespace engine::maps {

EditPanel::EditPanel()
{
    setKeepsFocus(true);
    _handle.setBounds([this] { return parent()->box(); });
}

void EditPanel::partAdded(const PartSlot& part)
{
    if (part == colorPicker)
        colorPicker->listen(pointer::Click, this, &EditPanel::showColors);
    else if (part == colorPickerElement)
        colorPickerElement->setColor(theme::rgb(color()));
    else if (part == colorsRange)
        colorsRange->show(false);
}

void EditPanel::showColors()
{
    colorsRange->removeChildren();
    colorsRange->show(colorPicker->isSelected());
    colorPickerElement->setColor(theme::rgb(color()));
    for (const auto color : palette()) {
        if (color == this->color())
            continue;
        auto swatch = colorsRange->make<Button>();
        swatch->setName("color" + QString::number(color, 16));
        swatch->setSkinName(ColorSkinName);
        swatch->setColor(theme::rgb(color));
        swatch->wish({ .percentWidth = 100 });
        swatch->listen(pointer::Click, this, [this, color] {
            // Keeps the panel alive until the handler ends: setColor belongs to the subclass, and
            // what it sets off may drop the panel before the two lines below use it.
            const auto hold = self<EditPanel>();
            setColor(color);
            colorPicker->setSelected(false);
            showColors();
        });
    }
}

} // namespace engine::maps
