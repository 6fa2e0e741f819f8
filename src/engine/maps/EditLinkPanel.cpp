/*
 * Ties the bars of the panel to one link. When a part arrives from the skin, it is filled with its
 * choices, the value that the link has at that moment and a callback that writes a choice straight
 * back to the link.
 */
#include "engine/maps/EditLinkPanel.h"

#include "engine/maps/ConfigApp.h"
#include "engine/maps/MapSkins.h"

using namespace runtime;

namespace engine::maps {

EditLinkPanel::EditLinkPanel(LinkNode& link)
    : _link(link.self<LinkNode>())
{
    addMapSkins();
}

void EditLinkPanel::partAdded(const PartSlot& part)
{
    // EditPanel sees every part first, as it may have parts of its own to set up.
    EditPanel::partAdded(part);
    const auto& data = _link->data();
    if (part == weightCont)
        fill(weightCont, ConfigApp::LINK_WEIGHTS, data.weight,
            [this](const Value& weight) { _link->setWeight(quint32(weight.toInt())); });
    else if (part == typeCont)
        fill(typeCont,
            std::array{ LinkData::TYPE_ARROW_NONE, LinkData::TYPE_ARROW_SINGLE, LinkData::TYPE_ARROW_DOUBLE },
            data.type, [this](const Value& type) { _link->setType(type.toText()); });
    else if (part == labelStyleCont)
        fill(labelStyleCont, std::array{ LinkData::LABEL_STYLE_OVER, LinkData::LABEL_STYLE_BOX },
            data.labelStyle, [this](const Value& style) { _link->setLabelStyle(style.toText()); });
}

std::vector<quint32> EditLinkPanel::palette() const
{
    return { ConfigApp::LINK_COLORS.begin(), ConfigApp::LINK_COLORS.end() };
}

} // namespace engine::maps
