#pragma once

#include "runtime/events/Event.h"

namespace engine {

// What happens to a medium, told on its player alone.
class TovrinMediaPlayerEvent : public runtime::Event {
public:
    static inline const runtime::EventType PLAY = "play";
    static inline const runtime::EventType PAUSE = "pause";
    static inline const runtime::EventType STOP = "stop"; // by its button, or at the end
    static inline const runtime::EventType SEEKING = "seeking"; // the user moves the scrub bar

    using Event::Event;
};

} // namespace engine
