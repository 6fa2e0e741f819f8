#pragma once

#include "runtime/events/FrameClock.h"

#include <QPointF>

namespace runtime {

class Stage;

// What the mouse or a finger has tapped last. When that has gone since, as the button of a window that it has
// closed, or has moved away, a quick second tap isn't for what lies there now.
class LastTap {
public:
    // A press, and when it was made, in the time of the input device. False: it is such a second one.
    bool takesAnother(const Stage& stage, QPointF point, quint64 pressed);
    void lift(QPointF point);

private:
    bool isStillThere(const Stage& stage) const;

    std::weak_ptr<Owner> _view;
    bool _hasHit = false; // a view
    FrameClock::Milliseconds _time{ 0 };
    quint64 _pressed = 0; // in the device's time
    QPointF _place; // in the window, which may show all of the stage further up since
    QPointF _point; // the same one, on the stage
    QPointF _spot; // and in the view
};

} // namespace runtime
