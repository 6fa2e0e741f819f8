#pragma once

#include "engine/maps/MapsMediator.h"
#include "engine/players/WindowTest.h"

namespace engine::maps {

// The map editor over the sample book.
class MapTest : public WindowTest<MapsFactory> {
protected:
    void openEditor(const Value& play = nullptr)
    {
        factory.mediator()->open(play);
        stage->update();
    }
    MappeDesk& desk() { return *window<MapsView>().loader; }
    WorkSpace& sheet() { return desk().workSpace(); }
    runtime::View& see(const char* name)
    {
        stage->update();
        auto* view = window<MapsView>().find(name);
        if (!view)
            throw std::runtime_error(name);
        return *view;
    }
    void press(const char* name) { click(see(name)); }

    // A point on the paper, on the stage.
    QPointF at(double x, double y) { return sheet().content().toStage({ x, y }); }
    void drag(QPointF from, QPointF to, Qt::KeyboardModifiers modifiers = {})
    {
        stage->press(from, modifiers);
        for (const double part : { 0.1, 0.5, 1.0 })
            stage->move(from + part * (to - from), modifiers);
        stage->release(to, modifiers);
        stage->update();
    }
    void newMap()
    {
        openEditor();
        press("newMapBtn");
        stage->update();
    }
    void addNode(int shape, double x, double y)
    {
        auto& tool = see(("createTool" + std::to_string(shape)).c_str());
        drag(tool.toStage(tool.box().center()), at(x, y));
    }
};

} // namespace engine::maps
