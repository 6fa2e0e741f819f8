#pragma once

#include "engine/maps/MapsMediator.h"
#include "engine/players/WindowTest.h"
#include "runtime/views/StageScene.h"

#include <QKeyEvent>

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
        for (const auto point : { from + 0.1 * (to - from), from + 0.5 * (to - from), to })
            stage->move(point, modifiers);
        stage->release(to, modifiers);
        stage->update();
    }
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
    // As from the drawer, whose signs aren't there in tests.
    void dropResource(const char* code, QPointF point)
    {
        runtime::DragData data;
        data.set("resource_id", [id = idOf(code)] { return id; });
        data.set("title", [] { return Value("<b>Une</b> ressource"); });
        for (auto* place = stage->viewAt(point); place; place = place->parent()) {
            runtime::DragEvent enter(runtime::drag::Enter, point, data, nullptr);
            place->dispatch(enter);
            if (enter.isAccepted())
                return (void)place->dispatch(runtime::DragEvent(runtime::drag::Drop, point, data, nullptr));
        }
    }
    void key(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) // into what has the focus
    {
        QKeyEvent event(QEvent::KeyPress, key, modifiers);
        QCoreApplication::sendEvent(&stage->scene(), &event);
    }
    void addNode(Shape shape, double x, double y)
    {
        auto& tool = see(("createTool" + std::to_string(int(shape))).c_str());
        drag(tool.toStage(tool.box().center()), at(x, y));
    }

    int changes = 0; // that the user has made
};

} // namespace engine::maps
