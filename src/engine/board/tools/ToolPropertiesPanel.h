#pragma once

#include "engine/board/ToolProperties.h"
#include "engine/board/tools/PropertyBar.h"
#include "runtime/components/Component.h"

namespace engine {

// Where the user chooses what a tool draws with: a bar for each property that the tool has.
class ToolPropertiesPanel : public runtime::Component {
public:
    static inline const runtime::EventType Change = "change"; // by the user; info is { from, to }

    runtime::SkinPart<PropertyBar> colorsBar{ *this, "colorsBar" };
    runtime::SkinPart<PropertyBar> alphasBar{ *this, "alphasBar" };
    runtime::SkinPart<PropertyBar> sizesBar{ *this, "sizesBar" };
    runtime::SkinPart<PropertyBar> arrowsBar{ *this, "arrowsBar" };

    ToolPropertiesPanel() { setKeepsFocus(true); }
    QStringList styleClasses() const override { return { "ToolPropertiesPanel" }; }

    void setColors(PropertyItems items) { setItems(_colors, std::move(items)); }
    void setAlphas(PropertyItems items) { setItems(_alphas, std::move(items)); }
    void setSizes(PropertyItems items) { setItems(_sizes, std::move(items)); }
    void setArrowType(PropertyItems items) { setItems(_arrowType, std::move(items)); }

    // What is chosen; a property without a choice stays as it was given.
    ToolProperties properties(ToolProperties properties = {});

protected:
    void partAdded(const runtime::PartSlot& part) override;

private:
    struct List {
        runtime::SkinPart<PropertyBar>& bar;
        PropertyItems items{};
    };
    void setItems(List& list, PropertyItems items);

    List _colors{ colorsBar };
    List _alphas{ alphasBar };
    List _sizes{ sizesBar };
    List _arrowType{ arrowsBar };
};

} // namespace engine
