/*
 * Declares the panel for one link: three bars for its properties, and the overrides through which
 * the colour handling of EditPanel reads and sets the link's colour.
 */
#pragma once

#include "engine/maps/EditPanel.h"
#include "engine/maps/LinkNode.h"

namespace engine::maps {

// The weight, the arrows, the label style and the colour of a link.
class EditLinkPanel : public EditPanel {
public:
    runtime::SkinPart<PropertyBar> weightCont{ *this, "weightCont", runtime::Need::Required };
    runtime::SkinPart<PropertyBar> typeCont{ *this, "typeCont", runtime::Need::Required };
    runtime::SkinPart<PropertyBar> labelStyleCont{ *this, "labelStyleCont", runtime::Need::Required };

    explicit EditLinkPanel(LinkNode& link);
    QStringList styleClasses() const override { return { "maps.EditLinkPanel" }; }

protected:
    void partAdded(const runtime::PartSlot& part) override;
    std::vector<quint32> palette() const override;
    quint32 color() const override { return _link->data().color; }
    void setColor(quint32 color) override { _link->setColor(color); }

private:
    // Shared, so the link outlives its removal from the map for as long as this panel can still
    // write to it.
    std::shared_ptr<LinkNode> _link;
};

} // namespace engine::maps
