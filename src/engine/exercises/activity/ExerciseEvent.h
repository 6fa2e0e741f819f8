#pragma once

#include "engine/events/EngineEvent.h"

namespace engine {

// What an exercise says to those around it.
class ExerciseEvent : public EngineEvent<ExerciseEvent> {
public:
    using EngineEvent::EngineEvent;

    ENGINE_EVENT(ANSWER_CHANGED); // the user has changed an answer; bubbles from the item's view
    ENGINE_EVENT(ANSWERS_LEAVE); // something else is about to be shown in their place
    ENGINE_EVENT(SAVE_EXERCISE_PLAYER_DATA);
    ENGINE_EVENT(EXERCISE_REPORT_REQUEST);
    ENGINE_EVENT(EXERCISE_RESTORE_DATA_REQUEST);
    ENGINE_EVENT(EXERCISE_USER_VIEW_REQUEST); // info: the pupil, { nome, cognome }
    ENGINE_EVENT(RESOURCE_REF_REQUEST);
    ENGINE_EVENT(OPEN_GLOSSARY);
};

} // namespace engine
