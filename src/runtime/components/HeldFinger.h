#pragma once

#include "runtime/components/PointerDrag.h"

namespace runtime {

class Scroller;

// Follows a finger that has pressed an item, from the press on: the scroller around the item doesn't take it
// over. Held at the scroller's edge, the finger scrolls on, so that everything can be reached.
class HeldFinger : private Owner {
public:
    using Moved = std::function<void(QPointF stagePoint)>; // or what lies beneath it did
    using Ended = std::function<void(bool isLifted)>; // false: something else took it, or the item went

    HeldFinger(View& item, PointerEvent& press, Moved moved, const Ended& ended);

private:
    void follow(QPointF stagePoint);
    QPointF pace() const; // pixels to scroll in a millisecond

    Scroller* _scroller; // null: there is none
    Moved _moved;
    QPointF _point;
    bool _isScrolling = false;
    PointerDrag _drag;
};

// Whether a view lies beneath the finger, or where it was lifted. Its edge is outside.
bool isBeneathFinger(const View& view);

} // namespace runtime
