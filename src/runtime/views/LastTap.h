#pragma once

#include "runtime/events/FrameClock.h"

#include <QPointF>

namespace runtime {

class Stage;

// Where the mouse or a finger has pressed last. When that has gone since, as the button of a window that it
// has closed, a quick second tap isn't for what lies beneath.
class LastTap {
public:
    bool takesAnother(const Stage& stage, QPointF point); // false: it is such a second one

private:
    std::weak_ptr<Owner> _view;
    bool _hasHit = false; // a view
    FrameClock::Milliseconds _time{ 0 };
    QPointF _point;
};

} // namespace runtime
