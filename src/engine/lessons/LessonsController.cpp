/*
 * Turns the wishes of the lesson editor into requests. The values given to them carry the `cmd` of
 * the wish, so that the answer can find its way back to whoever asked. Answers pass through
 * setRequestResponce, where a copied lesson is treated apart.
 */
#include "engine/lessons/LessonsController.h"

#include "engine/lessons/CoursePrj.h"
#include "engine/requests/LessonCopyRequest.h"
#include "engine/requests/LessonGetDataRequest.h"
#include "engine/requests/LessonGetSlideDataRequest.h"
#include "engine/requests/LessonSetDataRequest.h"
#include "engine/requests/LessonSetSlideDataRequest.h"
#include "engine/requests/MapListRequest.h"

using namespace runtime;

namespace engine::lessons {

void LessonsController::getList()
{
    registerRequest<MapListRequest>(Value::object(
        { { "cmd", CoursePrj::CMD_COURSES_LIST }, { "resource_type_id", resourceType::Lesson } }));
}

void LessonsController::getLessonData(const Value& id)
{
    // Replaces rather than adds, unlike its neighbours: the editor has one lesson open at a time.
    replaceRequest<LessonGetDataRequest>(
        Value::object({ { "cmd", CoursePrj::CMD_COURSE_DATA }, { "id", id } }));
}

void LessonsController::saveLessonData(const Value& lesson)
{
    registerRequest<LessonSetDataRequest>(withBook(lesson));
}

void LessonsController::copyMap(const Value& lesson)
{
    registerRequest<LessonCopyRequest>(withBook(lesson));
}

void LessonsController::getSlide(const Value& slide)
{
    registerRequest<LessonGetSlideDataRequest>(slide);
}

void LessonsController::saveSlide(const Value& slide, const Value& lessonId)
{
    auto stored = slide;
    // The command from the editor knows just the slide; this ties it to its lesson.
    stored.set("lessonId", lessonId);
    registerRequest<LessonSetSlideDataRequest>(stored);
}

void LessonsController::setRequestResponce(ITabroRequest& request)
{
    // The answer to a copy isn't passed on. The list is asked for again instead, and its own
    // answer brings the copy to the start page.
    if (dynamic_cast<LessonCopyRequest*>(&request))
        getList();
    else
        EditorController::setRequestResponce(request);
}

} // namespace engine::lessons
