#pragma once

#include "runtime/events/Owner.h"
#include "runtime/views/InputEvents.h"
#include "runtime/views/View.h"

#include <functional>

namespace runtime {

// Follows a finger from its press to its lift, anywhere on the stage. Ends by itself then, and when its view
// leaves the stage. At rest it costs nothing.
//
//     PointerDrag _drag{ *this };
//     _drag.begin([this](PointerEvent& move) { … });  // when it is pressed
//     _drag.carry(press);                             // the view goes along
class PointerDrag {
public:
    using Handler = std::function<void(PointerEvent&)>;

    explicit PointerDrag(View& view)
        : _view(view)
    {
    }

    // In place of the finger that it follows. "Ended" hears the lift, and may drop the view; what has left
    // the stage is told nothing.
    void begin(const Handler& moved, const Handler& ended = {});
    // The box of the view stays inside the bounds, in the units of its parent; empty ones: it goes anywhere.
    void carry(const PointerEvent& press, const QRectF& bounds = {}, const Handler& ended = {});
    void end(); // without a word
    bool isActive() const { return _finger != nullptr; }

    // Ends the press for everybody else, without a click, and follows the finger on.
    void takeOver();
    bool hasTakenOver() const { return _hold != Hold::Shared; } // also in "ended"

private:
    enum class Hold : char { Shared, Taking, Taken };

    View& _view;
    std::unique_ptr<Owner> _finger; // whose listeners go with it
    Hold _hold = Hold::Shared;
};

// Where a view stands: the place that it wishes, or where it was put.
class Standing {
public:
    explicit Standing(View& view);

    // So far from there. The box of the view stays inside the bounds, unless they are empty; one that is
    // larger keeps covering them, so that all of it can be seen.
    void moveBy(QPointF distance, const QRectF& bounds = {}) const;

private:
    View& _view;
    LayoutWish _wish;
    QPointF _place;
    QRectF _area;
};

} // namespace runtime
