/*
 * Keeps the items for each property and hands them to the bars that the skin supplies, so they can
 * be set before or after a bar exists. Choices made in any bar leave as one Change event, and
 * properties reads the bars back.
 */
#include "engine/board/tools/ToolPropertiesPanel.h"

using namespace runtime;

namespace engine {

void ToolPropertiesPanel::setItems(List& list, PropertyItems items)
{
    if (items == list.items)
        return; // what is chosen stays
    list.items = std::move(items);
    if (list.bar)
        list.bar->setItems(list.items);
}

void ToolPropertiesPanel::partAdded(const PartSlot& part)
{
    for (const auto* list : { &_colors, &_alphas, &_sizes, &_arrowType }) {
        if (part != list->bar)
            continue;
        list->bar->setItems(list->items);
        list->bar->listen(
            PropertyBar::Change, this, [this](Event& event) { dispatch(Change, event.info()); });
    }
}

ToolProperties ToolPropertiesPanel::properties(ToolProperties properties)
{
    // The bars come with the skin. Without this step a panel that was never opened would have
    // none, and its default choices wouldn't reach the tool.
    if (!skin())
        validateNow(); // it was never shown
    const auto chosen = [](const SkinPart<PropertyBar>& bar) {
        return bar ? bar->value() : nullptr;
    };
    if (const auto* color = chosen(colorsBar))
        properties.colorType = QRgb(color->toInt());
    if (const auto* alpha = chosen(alphasBar))
        properties.alphaType = alpha->toNumber();
    if (const auto* size = chosen(sizesBar))
        properties.lineSize = size->toNumber();
    if (const auto* arrow = chosen(arrowsBar))
        properties.lineType = arrow->toText();
    return properties;
}

} // namespace engine
