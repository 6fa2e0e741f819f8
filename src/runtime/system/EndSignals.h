#pragma once

#include "runtime/events/EventDispatcher.h"

class QSocketNotifier;

namespace runtime {

// Hears the system's signals to end the program, and passes them on in the event loop. One at a time.
class EndSignals : public EventDispatcher {
public:
    inline static const EventType END = "end";

    EndSignals();
    ~EndSignals() override; // the signals end the program at once again

private:
    std::unique_ptr<QSocketNotifier> _notifier;
};

} // namespace runtime
