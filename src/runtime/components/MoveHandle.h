#pragma once

#include "runtime/components/PointerDrag.h"

namespace runtime {

class View;

// Lets a finger that presses a view move it, unless the press was for a button or a text to type in it.
// What moves is the place that the view wishes, or where it was put.
class MoveHandle : private Owner {
public:
    explicit MoveHandle(View& view);

private:
    void begin(const PointerEvent& press);

    View& _view;
    std::unique_ptr<PointerDrag> _drag;
};

} // namespace runtime
