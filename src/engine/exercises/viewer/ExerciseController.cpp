/*
 * Asks for what an exercise needs and passes the replies on as events. load() starts four
 * requests, and setRequestResponce() collects their data in _opening until the last has come,
 * whatever the order, and then sends them as one result. From then on, replies go out one by one,
 * each with the event of its kind. Saving the answers reports back through a callback instead.
 */
#include "engine/exercises/viewer/ExerciseController.h"

#include "engine/requests/BootstrapDataRequest.h"
#include "engine/requests/DrawingToolsDataRequest.h"
#include "engine/requests/ExerciseDataRequest.h"
#include "engine/requests/ExerciseGetUserDataRequest.h"
#include "engine/requests/ExerciseGetUserViewRequest.h"
#include "engine/requests/ExerciseReportRequest.h"
#include "engine/requests/ExerciseSetUserDataRequest.h"
#include "engine/requests/ExerciseSettingsRequest.h"

#include <map>

using runtime::Value;

namespace engine {

using Tell = BookApplicationEvent;

void ExerciseController::load()
{
    // A report or a pupil's view that is still on its way would belong to what was shown before.
    dropRequest<ExerciseReportRequest>();
    dropRequest<ExerciseGetUserViewRequest>();
    _opening = Value::object();
    _isOpen = false;
    keepExerciseUserData(data()["resource_id"]);
    replaceRequest<BootstrapDataRequest>();
    replaceRequest<ExerciseSettingsRequest>(data());
    replaceRequest<ExerciseDataRequest>(data());
    replaceRequest<ExerciseGetUserDataRequest>(data());
}

void ExerciseController::setRequestResponce(ITabroRequest& request)
{
    // The exercise is shown once all of these are there: the book's settings decide how it is judged.
    static const std::map<std::type_index, const char*> parts{
        { typeid(BootstrapDataRequest), "config" },
        { typeid(ExerciseSettingsRequest), "settings" },
        { typeid(ExerciseDataRequest), "exercise" },
        { typeid(ExerciseGetUserDataRequest), "answers" },
    };
    static const std::map<std::type_index, runtime::EventType> results{
        { typeid(ExerciseGetUserDataRequest), Tell::EXERCISE_USER_DATA_RESULT },
        { typeid(DrawingToolsDataRequest), Tell::DRAWING_TOOLS_DATA_RESULT },
        { typeid(ExerciseReportRequest), Tell::EXERCISE_REPORT_RESULT },
        { typeid(ExerciseGetUserViewRequest), Tell::EXERCISE_USER_VIEW_RESULT },
    };
    const std::type_index kind = typeid(request);
    const auto part = parts.find(kind);
    // Answers stand in both maps: while opening they are a part of the whole, and when
    // loadExerciseUserData() asks for them on an open exercise they are sent alone.
    if (!_isOpen && part != parts.end()) {
        _opening.set(part->second, request.data());
        if (_opening.size() < qsizetype(parts.size()))
            return;
        _isOpen = true;
        sendResult(Tell::EXERCISE_DATA_RESULT, _opening);
        // Asked for only now, so that its result follows the exercise.
        loadDrawingToolsData();
    } else if (const auto result = results.find(kind); result != results.end()) {
        sendResult(result->second, request.data());
    }
}

void ExerciseController::saveExerciseUserData(
    const Value& exercise, const Value& answers, const Autosave::Answer& answer)
{
    // The id of the last draft of this exercise goes along as what the new one replaces; before
    // the first save there is none.
    registerRequest<ExerciseSetUserDataRequest>(
        Value::object(
            { { "resource_id", exercise }, { "data", answers }, { "replaces", _drafts[exercise.toText()] } }),
        [=, this](const Value& id) {
            // Nothing as id means that saving failed. The earlier id is kept then, so the next try
            // still replaces the same draft.
            if (!id.isNothing())
                _drafts[exercise.toText()] = id;
            answer(!id.isNothing());
        });
}

void ExerciseController::loadExerciseUserData()
{
    dropRequest<ExerciseReportRequest>();
    dropRequest<ExerciseGetUserViewRequest>();
    replaceRequest<ExerciseGetUserDataRequest>(data());
    loadDrawingToolsData();
}

void ExerciseController::createReport()
{
    // For anyone but a teacher the call does nothing.
    if (isTeacher())
        replaceRequest<ExerciseReportRequest>(data());
}

void ExerciseController::getUserView(const Value& pupil)
{
    if (isTeacher())
        replaceRequest<ExerciseGetUserViewRequest>(Value::object({ { "name", pupil["nome"] },
            { "surname", pupil["cognome"] }, { "resource_id", data()["resource_id"] } }));
}

} // namespace engine
