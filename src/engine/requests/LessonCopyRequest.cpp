/*
 * Copies a lesson in steps, each started by the answer to the one before: read the lesson, read
 * its slide links, add the new lesson, add its slides. The id of the new lesson comes back from
 * the store and becomes the `target` of each slide copy. Nothing is added before the list of
 * slides has been read.
 */
#include "engine/requests/LessonCopyRequest.h"

namespace engine {

void LessonCopyRequest::start()
{
    askResource(request()["id"], [this](const Value& lesson) {
        ask(Ask::GET_LINKS, { { "target", lesson["id"] } }, [=, this](const Value& slides) {
            ask(Ask::ADD_RESOURCE,
                withGiven({ { "resource_type_id", resourceType::Lesson }, { "learning_type_id", 7 },
                              { "title", lesson["title"].toText() + "-copie" } },
                    { "target" }),
                [=, this](const Value& copy) { copySlides(slides, copy); });
        });
    });
}

void LessonCopyRequest::copySlides(const Value& slides, const Value& lesson)
{
    const auto copies = Value::list();
    const auto copy = [=, this](const Value& slide, const Next& next) {
        ask(Ask::ADD_RESOURCE,
            { { "content", slide["content"] }, { "title", slide["title"] },
                { "resource_type_id", slide["resource_type_id"] },
                { "learning_type_id", slide["learning_type_id"] }, { "order", slide["order"] },
                { "target", lesson } },
            [=](const Value& id) {
                // The captured list is const here, so a temporary Value is used to append. This
                // relies on copies of a list Value sharing their rows; otherwise `slides` in the
                // result would stay empty.
                Value(copies).append(Value::object({ { "id", id }, { "order", slide["order"] } }));
                next();
            });
    };
    forEach(slides, copy, [=, this] { finish({ { "id", lesson }, { "slides", copies } }); });
}

} // namespace engine
