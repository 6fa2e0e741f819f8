#pragma once

#include "engine/events/EngineEvent.h"

namespace engine::lessons {

// What the strips of slides say to the lesson above them.
class CourseEvent : public EngineEvent<CourseEvent> {
public:
    using EngineEvent::EngineEvent;

    ENGINE_EVENT(NEW_SLIDE); // { slideType }
    ENGINE_EVENT(SLIDE_SELECTED); // { slideId }, as all below
    ENGINE_EVENT(SLIDE_DELETE);
    ENGINE_EVENT(SLIDE_CHANGE_POSITION); // { newPosition }, too
};

} // namespace engine::lessons
