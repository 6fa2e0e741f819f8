#pragma once

#include "engine/maps/EditPanel.h"
#include "engine/maps/MapNode.h"

namespace engine::maps {

// The shape and the colour of a node, and whether it has a description; or, while one of its texts is typed,
// how that is written.
class EditNodePanel : public EditPanel {
public:
    runtime::SkinPart<PropertyBar> skinsCont{ *this, "skinsCont" };
    runtime::SkinPart<runtime::ToggleButton> descriptionBtn{ *this, "descriptionBtn" };
    runtime::SkinPart<PropertyBar> textSizeCont{ *this, "textSizeCont" };
    runtime::SkinPart<runtime::ToggleButton> boldBtn{ *this, "boldBtn" };
    runtime::SkinPart<runtime::ToggleButton> italicBtn{ *this, "italicBtn" };

    explicit EditNodePanel(MapNode& node);
    QStringList styleClasses() const override { return { "maps.EditNodePanel" }; }

protected:
    QString skinState() const override { return _node->isEditingText() ? "textProp" : "layoutProp"; }
    void partAdded(const runtime::PartSlot& part) override;
    std::vector<quint32> palette() const override;
    quint32 color() const override;
    void setColor(quint32 color) override;

private:
    void changeState();
    void showText();

    std::shared_ptr<MapNode> _node;
};

} // namespace engine::maps
