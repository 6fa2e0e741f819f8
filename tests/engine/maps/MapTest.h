#pragma once

#include "engine/editors/EditorTest.h"
#include "engine/maps/MapsMediator.h"

namespace engine::maps {

// The map editor over the sample book.
class MapTest : public editors::EditorTest<MapsFactory> {
protected:
    MappeDesk& desk() { return *window<MapsView>().loader; }
    WorkSpace& sheet() { return desk().workSpace(); }
    void newMap()
    {
        openEditor();
        press("newMapBtn");
        stage->update();
        sheet().listen(editors::EditorEvent::CHANGED, stage.get(), [this] { ++changes; });
    }
    void open(const QString& items) // in place of the new one
    {
        desk().openWorkSpace(
            runtime::XmlNode::parse(QString("<map_data><items>%1</items></map_data>").arg(items)));
        stage->update();
    }
    void drawLink(QPointF to, Qt::KeyboardModifiers modifiers = {}) // from the selected node
    {
        const auto& handle = see("linkDefObj");
        drag(handle.toStage(handle.box().center()), to, modifiers);
    }
    void addNode(Shape shape, double x, double y)
    {
        auto& tool = see(("createTool" + std::to_string(int(shape))).c_str());
        drag(tool.toStage(tool.box().center()), at(x, y));
    }

    int changes = 0; // that the user has made
};

} // namespace engine::maps
