#pragma once

#include "engine/board/tools/PropertyBar.h"
#include "runtime/components/MoveHandle.h"
#include "runtime/components/ToggleButton.h"

namespace engine::maps {

// The small panel beside the selected node or link. Every choice holds at once. A press on it leaves the text
// alone that is being typed.
class EditPanel : public runtime::Component {
public:
    runtime::SkinPart<runtime::ToggleButton> colorPicker{ *this, "colorPicker", runtime::Need::Required };
    runtime::SkinPart<runtime::View> colorsRange{ *this, "colorsRange", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> colorPickerElement{ *this, "colorPickerElement",
        runtime::Need::Required }; // shows the current colour

protected:
    EditPanel();

    virtual std::vector<quint32> palette() const = 0;
    virtual quint32 color() const = 0;
    virtual void setColor(quint32 color) = 0;
    void partAdded(const runtime::PartSlot& part) override;
    void showColors(); // all but the current one, while the toggle is on

    // A row of toggles, one for each value; what the user chooses is taken at once.
    template <class Values>
    void fill(const runtime::SkinPart<PropertyBar>& bar, const Values& values, const runtime::Value& current,
        std::function<void(const runtime::Value&)> take)
    {
        PropertyItems items;
        for (const auto& value : values)
            items.push_back({ runtime::Value(value), runtime::Value(value) == current });
        bar->setItems(std::move(items));
        bar->listen(PropertyBar::Change, this, [&bar, take = std::move(take)] { take(*bar->value()); });
    }

private:
    runtime::MoveHandle _handle{ *this };
};

} // namespace engine::maps
