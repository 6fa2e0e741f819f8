/*
 * Stands between the editor and the controller: it sends each command of the editor to the method
 * that carries it out, and stores the open lesson when asked to. Removal doesn't go through the
 * controller but leaves as an event for the application.
 */
#include "engine/lessons/LessonsMediator.h"

using namespace runtime;

namespace engine::lessons {

void LessonsMediator::run(const Value& command)
{
    const auto name = command["cmd"].toText();
    // A command with an unknown name is passed over in silence. Creating or updating a slide needs
    // an open lesson, as its id goes along.
    if (name == CoursePrj::CMD_COURSES_LIST)
        lessons().getList();
    else if (name == CoursePrj::CMD_COURSE_DATA)
        lessons().getLessonData(command["id"]);
    else if (name == CoursePrj::CMD_COPY_COURSE)
        lessons().copyMap(command);
    else if (name == CoursePrj::CMD_CREATE_COURSE)
        lessons().saveLessonData(command);
    else if (name == CoursePrj::CMD_SLIDE_DATA)
        lessons().getSlide(command);
    else if (name == CoursePrj::CMD_CREATE_SLIDE || name == CoursePrj::CMD_UPDATE_SLIDE)
        lessons().saveSlide(command, lesson()->getData().id);
    else if (name == CoursePrj::CMD_DELETE_SLIDE)
        remove(command["slideId"]);
    else if (name == editors::SheetEditor::CMD_RESOURCE_DATA)
        lessons().getResourceData(command);
    else if (name == CoursePrj::CMD_DELETE_COURSE) {
        // Removed first, so that the list asked for next no longer has it.
        remove(command["id"]);
        lessons().getList();
    }
}

// With all that is linked to it.
void LessonsMediator::remove(const Value& resource)
{
    using Tell = BookApplicationEvent;
    dispatch(Tell(Tell::REMOVE_RESOURCE, Value::object({ { "id", resource }, { "cascade", true } }), true));
}

// The answers come before the requests return.
bool LessonsMediator::storeDocument()
{
    // With no open lesson there is nothing to lose, which counts as stored.
    const auto lesson = this->lesson();
    if (!lesson)
        return true;
    // Slides go first: a new one gets its id by being stored, and the document of the lesson holds
    // the ids of its slides.
    lesson->storeSlides();
    const auto& course = lesson->getData();
    if (course.isChanged)
        lessons().saveLessonData(Value::object({ { "cmd", CoursePrj::CMD_UPDATE_COURSE },
            { "courseId", course.id }, { "title", course.title }, { "data", course.getXml() } }));
    return lesson->isStored();
}

} // namespace engine::lessons
