/*
 * Fixture that opens an editor on the sample book and works it with pointer, keys and input
 * method. at() turns a point of the paper into one of the stage, which is what drag() and
 * dropResource() expect. Views are found by name through see().
 */
#pragma once

#include "engine/editors/Drop.h"
#include "engine/editors/EditorSheet.h"
#include "engine/players/WindowTest.h"
#include "runtime/views/StageScene.h"

#include <QInputMethodEvent>
#include <QKeyEvent>

namespace engine::editors {

// An editor over the sample book.
template <class Factory>
class EditorTest : public WindowTest<Factory> {
protected:
    using Value = runtime::Value;

    void openEditor(const Value& play = nullptr)
    {
        this->factory.mediator()->open(play);
        this->stage->update();
    }
    // Throws when the view is missing, so the test fails with the name as its message instead of
    // going on with a null pointer.
    runtime::View& see(const char* name)
    {
        this->stage->update();
        auto* view = this->factory.mediator()->view()->find(name);
        if (!view)
            throw std::runtime_error(name);
        return *view;
    }
    void press(const char* name) { this->click(see(name)); }

    EditorSheet& paper() { return *see("backGround").template ancestor<EditorSheet>(); }
    // A point on the paper, on the stage.
    QPointF at(double x, double y) { return paper().content().toStage({ x, y }); }
    void drag(QPointF from, QPointF to, Qt::KeyboardModifiers modifiers = {})
    {
        this->stage->press(from, modifiers);
        // Moves in steps: over 100 pixels the pointer passes 10 and 50 before it arrives, so the
        // views see a path and not one jump.
        for (const auto point : { from + 0.1 * (to - from), from + 0.5 * (to - from), to })
            this->stage->move(point, modifiers);
        this->stage->release(to, modifiers);
        this->stage->update();
    }
    void dropResource(const char* code, QPointF point)
    {
        tests::dropResource(*this->stage, this->idOf(code), point);
    }
    void key(Qt::Key key, Qt::KeyboardModifiers modifiers = {}) // into what has the focus
    {
        QKeyEvent event(QEvent::KeyPress, key, modifiers);
        QCoreApplication::sendEvent(&this->stage->scene(), &event);
    }
    void compose(const QString& letters) // which aren't in the text yet
    {
        QInputMethodEvent event(letters, {});
        QCoreApplication::sendEvent(&this->stage->scene(), &event);
    }
};

} // namespace engine::editors
