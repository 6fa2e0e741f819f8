/*
 * Stores a lesson from its editor, or adds a new one when no id is given. For a known lesson the
 * links to its slides are updated first, one by one, and then its title. Both ways end in
 * finishStored() with the lesson's id. A new lesson is added with its types and `target` alone,
 * without the given title or order.
 */
#include "engine/requests/LessonSetDataRequest.h"

namespace engine {

constexpr int LearningType = 7;

void LessonSetDataRequest::start()
{
    const auto lesson = request()["courseId"];
    if (lesson.toText().isEmpty())
        return add();

    orderSlides([=, this] {
        const auto title = request()["title"].toText();
        // LessonGetDataRequest writes "null" for a lesson without a title, so that word must not
        // be stored as a name; the default title takes its place.
        const bool isNamed = !title.isEmpty() && title != "null";
        ask(Ask::UPDATE_RESOURCE,
            { { "id", lesson }, { "content", nullptr }, { "learning_type_id", LearningType },
                { "title", isNamed ? title : "Titre du cours" } },
            [=, this](const Value& changed) { changed.toBool() ? finishStored(lesson) : finish(nullptr); });
    });
}

void LessonSetDataRequest::add()
{
    ask(Ask::ADD_RESOURCE,
        withGiven({ { "resource_type_id", resourceType::Lesson }, { "learning_type_id", LearningType } },
            { "target" }),
        [this](const Value& id) { finishStored(id); });
}

void LessonSetDataRequest::orderSlides(Next next)
{
    const auto lesson = request()["data"].toXml();
    // Without a readable document there are no slides, so no link is changed.
    const auto slides = lesson ? lesson->descendants(u"slide") : std::vector<Xml::Ptr>();
    // One position "0" makes all positions void: 3, 0, 1 becomes 1, 2, 3 in the order of the
    // document. Without a zero the positions are stored as they stand.
    const bool arePlaced = std::none_of(slides.begin(), slides.end(),
        [](const Xml::Ptr& slide) { return slide->childText(u"position") == "0"; });
    const auto links = Value::list();
    for (int place = 1; const auto& slide : slides) {
        const int order = arePlaced ? slide->childText(u"position").toInt() : place++;
        Value(links).append(Value::object({ { "resource_id", slide->childText(u"id").toInt() },
            { "target_id", request()["courseId"] }, { "order", order }, { "callback", callback() } }));
    }
    const auto place = [this](const Value& link, const Next& next) {
        ask(Ask::UPDATE_LINK, link, [next](const Value&) { next(); });
    };
    forEach(links, place, std::move(next));
}

void LessonSetDataRequest::finishStored(const Value& lesson)
{
    finish({ { "cmd", request()["cmd"] }, { "courseId", lesson } });
}

} // namespace engine
