#pragma once

#include "runtime/components/Label.h"
#include "runtime/components/Plate.h"
#include "runtime/events/FrameClock.h"

namespace runtime {

class Component;

// A word of help beside the mouse that rests on a component: component->setToolTip("Agrandir"). Each stage
// has one. A press puts it away, so a finger never sees it.
class ToolTip : public Plate {
public:
    ToolTip();

    // For the whole application.
    static void setDelay(FrameClock::Milliseconds delay);
    static void setEnabled(bool enabled);

    // By components, when the mouse enters or leaves one that has a tip, or when its text changes.
    static void follow(Stage& stage);

protected:
    void joinedStage() override;

private:
    void pointAt(Component* component);
    void leaveComponent();
    void appear();
    void disappear();

    std::shared_ptr<Label> _text;
    std::weak_ptr<Component> _component; // that the mouse is on
    Timer _delay{ [this] {
        appear();
    } };
};

} // namespace runtime
