#pragma once

#include "runtime/components/ToggleButton.h"
#include "runtime/views/DragDrop.h"

namespace engine::maps {

// At the edge of the paper: a tool for each shape, dragged onto it to make a node. It can be folded away.
class CreatePanel : public runtime::Component {
public:
    static inline const QString ShapeFormat = "skin"; // of its drags: the number of the shape

    runtime::SkinPart<runtime::View> toolsContainer{ *this, "toolsContainer", runtime::Need::Required };
    runtime::SkinPart<runtime::ToggleButton> stateBtn{ *this, "stateBtn", runtime::Need::Required };

    CreatePanel();
    QStringList styleClasses() const override { return { "maps.CreatePanel" }; }

protected:
    void partAdded(const runtime::PartSlot& part) override;

private:
    void addTools();
};

} // namespace engine::maps
