#include "engine/requests/LessonSetSlideDataRequest.h"

#include "engine/requests/StoredDocument.h"

namespace engine {

void LessonSetSlideDataRequest::start()
{
    const auto slide = request();
    if (slide["slideId"].toText().isEmpty())
        return add();
    askMaybe(Ask::UPDATE_RESOURCE,
        { { "id", slide["slideId"] }, { "content", document::stored(slide["definitionXml"]) },
            { "title", slide["title"] } },
        [=, this](
            const Value&) { slide["playAnnotationXml"].isNothing() ? finish(nullptr) : addAnnotations(); });
}

void LessonSetSlideDataRequest::add()
{
    const bool isSimple = request()["type"] == "TYPE_SIMPLE";
    ask(Ask::ADD_RESOURCE,
        { { "resource_type_id", isSimple ? resourceType::Slide : resourceType::ConceptMap },
            { "learning_type_id", 0 }, { "target", request()["lessonId"] } },
        [this](const Value& id) {
            finish({ { "cmd", request()["cmd"] }, { "slideId", id } });
        });
}

void LessonSetSlideDataRequest::addAnnotations()
{
    askMaybe(Ask::ADD_RESOURCE,
        { { "target", request()["slideId"] }, { "content", document::stored(request()["playAnnotationXml"]) },
            { "resource_type", "graphic_annotation" } },
        [this](const Value&) { finish(nullptr); });
}

} // namespace engine
