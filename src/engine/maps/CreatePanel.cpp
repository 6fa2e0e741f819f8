/*
 * Builds a tool for each shape and lets it be dragged out as the number of that shape. The skin
 * supplies the container and the toggle, and partAdded() equips each of them when it arrives; a
 * selected toggle means that the tools are folded away.
 */
#include "engine/maps/CreatePanel.h"

#include "engine/maps/ConfigApp.h"
#include "engine/maps/MapSkins.h"

using namespace runtime;

namespace engine::maps {

constexpr double ToolSize = 30;
constexpr double ToolDistance = 50;

CreatePanel::CreatePanel()
{
    addMapSkins();
    setName("createPanel");
    setToolTip(ConfigApp::HELP_CREATE_PANEL);
}

void CreatePanel::partAdded(const PartSlot& part)
{
    if (part == toolsContainer)
        addTools();
    else if (part == stateBtn)
        stateBtn->listen(pointer::Click, this, [this] { toolsContainer->show(!stateBtn->isSelected()); });
}

static std::shared_ptr<Button> tool(const char* look)
{
    auto tool = std::make_shared<Button>();
    tool->setSkinName(look);
    tool->resizeTo(ToolSize, ToolSize);
    return tool;
}

// In a zigzag, so that fingers don't take the next one.
void CreatePanel::addTools()
{
    int index = 0;
    for (const auto& row : ConfigApp::SHAPES_SKIN_LIST) {
        auto button = toolsContainer->add(tool(row.createBtn));
        button->setName("createTool" + QString::number(index));
        // Gives the places (0, 0), (25, 50) and (0, 100) for the three shapes.
        button->moveTo(index % 2 ? ToolDistance / 2 : 0, index * ToolDistance);
        button->listen(drag::Start, this, [row](DragStartEvent& start) {
            DragData data;
            data.set(ShapeFormat, [row] { return Value(int(row.shape)); });
            // What moves with the finger is a second, half transparent button; the tool itself
            // stays for the next drag.
            auto picture = tool(row.createBtn);
            picture->setAlpha(0.5);
            start.begin(data, picture);
        });
        ++index;
    }
}

} // namespace engine::maps
