#pragma once

#include "engine/events/EngineEvent.h"

namespace engine {

// What the zoom tools ask of the reader screen.
class BookZoomEvent : public EngineEvent<BookZoomEvent> {
public:
    using EngineEvent::EngineEvent;

    ENGINE_EVENT(ZOOM_INC);
    ENGINE_EVENT(ZOOM_DEC);
    ENGINE_EVENT(CLICK_RESET_ZOOM);
    ENGINE_EVENT(TOGGLE_DRAG_ZOOM); // { selected }: fingers move the page
    ENGINE_EVENT(TOGGLE_SELECTIVE_ZOOM); // { selected }: a rectangle says what to enlarge
};

} // namespace engine
