#pragma once

#include "runtime/components/PointerDrag.h"

namespace runtime {

// Lets a finger that presses a view move it, unless the press was for a button or a text to type in it.
// What moves is the place that the view wishes, or where it was put. When the screen is turned, the view
// comes back into what is left of it.
class MoveHandle : public Owner {
public:
    explicit MoveHandle(View& view);

private:
    void begin(const PointerEvent& press);
    void followParent();
    void onTurned();
    void keepInside();

    View& _view;
    PointerDrag _drag{ _view };
};

} // namespace runtime
