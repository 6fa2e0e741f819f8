#include "engine/requests/LessonSetDataRequest.h"

namespace engine {

constexpr int LearningType = 7;

void LessonSetDataRequest::start()
{
    const auto lesson = request()["courseId"];
    if (lesson.toText().isEmpty())
        return add();

    orderSlides();
    const auto title = request()["title"].toText();
    const bool isNamed = !title.isEmpty() && title != "null";
    askMaybe(Ask::UPDATE_RESOURCE,
        { { "id", lesson }, { "content", nullptr }, { "learning_type_id", LearningType },
            { "title", isNamed ? title : "Titre du cours" } },
        [this](const Value&) { finish(nullptr); });
}

void LessonSetDataRequest::add()
{
    ask(Ask::ADD_RESOURCE,
        withGiven({ { "resource_type_id", resourceType::Lesson }, { "learning_type_id", LearningType } },
            { "target" }),
        [this](const Value& id) {
            finish({ { "cmd", request()["cmd"] }, { "courseId", id } });
        });
}

void LessonSetDataRequest::orderSlides()
{
    const auto lesson = request()["data"].toXml();
    const auto slides = lesson ? lesson->descendants(u"slide") : std::vector<Xml::Ptr>();
    const bool arePlaced = std::none_of(slides.begin(), slides.end(),
        [](const Xml::Ptr& slide) { return slide->childText(u"position") == "0"; });
    for (int place = 1; const auto& slide : slides) {
        const int order = arePlaced ? slide->childText(u"position").toInt() : place++;
        dispatch(BookApplicationEvent(Ask::UPDATE_LINK,
            Value::object({ { "resource_id", slide->childText(u"id").toInt() },
                { "target_id", request()["courseId"] }, { "order", order } }),
            true));
    }
}

} // namespace engine
