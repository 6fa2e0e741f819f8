/*
 * Shows a list of values as a row of toggles and keeps one of them selected. A tap goes through
 * choose, which moves the selection and then sends Change; a call to setSelectedIndex moves it
 * silently. The toggles are the children in the order of _items, so one index serves for both.
 */
#include "engine/board/tools/PropertyBar.h"

#include "runtime/components/ToggleButton.h"

using namespace runtime;

namespace engine {

PropertyBar::PropertyBar(ItemSkin itemSkin)
    : _itemSkin(std::move(itemSkin))
{
    setLayout(row({ .gap = 0 }));
}

void PropertyBar::setItems(PropertyItems items)
{
    removeChildren();
    _items = std::move(items);
    _selected = -1;
    const auto count = int(_items.size());
    show(count > 0);
    for (int index = 0; index < count; ++index) {
        const auto& item = _items[std::size_t(index)];
        auto toggle = make<ToggleButton>();
        toggle->setSkinName(_itemSkin(item.value, index, count));
        toggle->setName(name() + QString::number(index + 1));
        toggle->setColor(theme::rgb(unsigned(item.value.toInt())));
        toggle->setStaysOn(true);
        toggle->listen(toggle::Change, this, [this, index] { choose(index); });
    }
    const auto first = std::find_if(
        _items.begin(), _items.end(), [](const PropertyItem& item) { return item.default_selection; });
    if (first != _items.end())
        setSelectedIndex(int(first - _items.begin()));
}

void PropertyBar::setSelectedIndex(int index)
{
    _selected = index;
    for (int place = 0; place < int(_items.size()); ++place)
        static_cast<ToggleButton&>(*children()[std::size_t(place)]).setSelected(place == index);
}

// Asking can alter the row: with items but no choice yet, the first is selected on the spot, so
// that the toggles agree with the answer. The pointer leads into _items, so don't keep it across
// setItems.
const Value* PropertyBar::value()
{
    if (_items.empty())
        return nullptr;
    if (_selected < 0)
        setSelectedIndex(0);
    return &_items[std::size_t(_selected)].value;
}

void PropertyBar::choose(int index)
{
    const auto before = _selected;
    setSelectedIndex(index);
    dispatch(Change, Value::object({ { "from", before }, { "to", index } }));
}

} // namespace engine
