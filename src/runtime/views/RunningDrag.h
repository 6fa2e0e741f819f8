#pragma once

#include "runtime/views/DragDrop.h"

#include <vector>

namespace runtime {

class Stage;

// What a finger drags at this moment: moves the picture along and tells the views that take it.
class RunningDrag {
public:
    RunningDrag(Stage& stage, const std::shared_ptr<View>& source, DragStartEvent::Answer what);
    ~RunningDrag();

    void moveTo(QPointF point);
    void end(QPointF point, bool isDropped);

private:
    std::shared_ptr<View> findTarget(QPointF point);
    bool send(View& view, EventType type, QPointF point, bool isAccepted = false);

    Stage& _stage;
    DragStartEvent::Answer _what;
    std::weak_ptr<View> _source;
    std::weak_ptr<View> _target; // who takes it
    std::vector<std::weak_ptr<View>> _unwilling; // under the finger, and didn't accept it
};

} // namespace runtime
