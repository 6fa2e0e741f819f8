#pragma once

#include "runtime/values/Value.h"
#include "runtime/views/View.h"

namespace engine {

// One choice: a colour, a thickness in pixels, an opacity or a kind of arrow.
struct PropertyItem {
    runtime::Value value;
    bool default_selection = false; // the one to start with

    bool operator==(const PropertyItem&) const = default;
};
using PropertyItems = std::vector<PropertyItem>;

// One property of a tool, as a row of toggles that show what they stand for.
class PropertyBar : public runtime::View {
public:
    static inline const runtime::EventType Change = "change"; // by the user; info is { from, to }

    // The skin of a toggle, by its value and its place in the row.
    using ItemSkin = std::function<QString(const runtime::Value& value, int index, int count)>;

    explicit PropertyBar(ItemSkin itemSkin);

    void setItems(PropertyItems items);
    int selectedIndex() const { return _selected; } // -1: none yet
    void setSelectedIndex(int index); // sends nothing
    const runtime::Value* value(); // of the selected item, else of the first; none: there are no items

protected:
    void enabledChanged() override { setAlpha(isEnabled() ? 1 : 0.5); }

private:
    void choose(int index);

    ItemSkin _itemSkin;
    PropertyItems _items;
    int _selected = -1;
};

} // namespace engine
