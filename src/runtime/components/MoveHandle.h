#pragma once

#include "runtime/components/PointerDrag.h"

namespace runtime {

// Lets a finger that presses a view move it, unless the press was for a button or a text to type in it.
// What moves is the place that the view wishes, or where it was put. When the screen is turned, the view
// comes back into what is left of it.
//
//     MoveHandle _handle{ *this };
class MoveHandle : public Owner {
public:
    explicit MoveHandle(View& view);

    void addGrip(View& grip); // in the view, which then moves by its grips alone
    // Asked at each press; in the units of the parent. None: it goes anywhere.
    void setBounds(std::function<QRectF()> bounds) { _bounds = std::move(bounds); }

private:
    void begin(const PointerEvent& press);
    void followParent();
    void onTurned();
    void keepInside();

    View& _view;
    PointerDrag _drag{ _view };
    std::function<QRectF()> _bounds;
};

} // namespace runtime
