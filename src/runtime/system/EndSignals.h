#pragma once

#include "runtime/events/EventDispatcher.h"

class QSocketNotifier;

namespace runtime {

// Hears the system's signals to end the program, and passes them on in the event loop. One at a time, and
// never while something waits for an answer in the midst of its work, as a web page does with its questions:
// these are closed first.
class EndSignals : public EventDispatcher {
public:
    inline static const EventType END = "end";

    EndSignals();
    ~EndSignals() override; // the signals end the program at once again

private:
    void tell();

    std::unique_ptr<QSocketNotifier> _notifier;
};

} // namespace runtime
