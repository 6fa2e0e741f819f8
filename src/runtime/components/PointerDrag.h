#pragma once

#include "runtime/events/Owner.h"
#include "runtime/views/InputEvents.h"

#include <functional>

namespace runtime {

class Stage;

// Follows one finger from a press to its release, anywhere on the stage. Stops when it goes.
//
//     _drag = std::make_unique<PointerDrag>(*stage(), [this](PointerEvent& event) { … });
class PointerDrag : private Owner {
public:
    using Handler = std::function<void(PointerEvent&)>;

    PointerDrag(Stage& stage, const Handler& moved, Handler ended = {});

    // Ends the press for everybody else, without a click, and follows the finger on.
    void takeOver();
    bool hasTakenOver() const { return _hasTakenOver; }

private:
    void listenFor(EventType type, const Handler& handler);

    Stage& _stage;
    Handler _ended;
    bool _hasTakenOver = false;
};

} // namespace runtime
