/*
 * Stores a slide and what was drawn on it, or adds a new slide when no id is given. The slide
 * itself is updated first; a drawing follows through a request of its own, once the update has
 * shown that the slide exists. Success of either kind ends in finishStored().
 */
#include "engine/requests/LessonSetSlideDataRequest.h"

#include "engine/requests/DrawingToolsSetDataRequest.h"
#include "engine/requests/RequestController.h"
#include "engine/requests/StoredDocument.h"

namespace engine {

void LessonSetSlideDataRequest::start()
{
    const auto slide = request();
    if (slide["slideId"].toText().isEmpty())
        return add();
    Info changes{ { "id", slide["slideId"] }, { "title", slide["title"] } };
    // The content goes along only when a document is given, so that storing a title or a drawing
    // alone doesn't wipe the slide's document.
    if (!slide["definitionXml"].isNothing())
        changes.set("content", document::stored(slide["definitionXml"]));
    ask(Ask::UPDATE_RESOURCE, changes, [=, this](const Value& changed) {
        if (!changed.toBool())
            finish(nullptr); // it is gone
        else if (slide["playAnnotationXml"].isNothing())
            finishStored(slide["slideId"]);
        else
            storeDrawing();
    });
}

// One link without a place costs all slides of the lesson theirs.
void LessonSetSlideDataRequest::add()
{
    // Any type but "TYPE_SIMPLE" adds a concept map, the same two kinds that LessonGetDataRequest
    // writes.
    const bool isSimple = request()["type"] == "TYPE_SIMPLE";
    auto slide
        = withGiven({ { "resource_type_id", isSimple ? resourceType::Slide : resourceType::ConceptMap },
                        { "learning_type_id", 0 }, { "target", request()["lessonId"] } },
            { "title" });
    // LessonGetDataRequest uses the stored orders when each slide has one, and otherwise numbers
    // them all afresh.
    if (request().has("position"))
        slide.set("order", request()["position"]);
    ask(Ask::ADD_RESOURCE, slide, [this](const Value& id) { finishStored(id); });
}

void LessonSetSlideDataRequest::storeDrawing()
{
    const auto drawing = std::make_shared<DrawingToolsSetDataRequest>();
    drawing->setRequest(
        Value::object({ { "target", request()["slideId"] }, { "data", request()["playAnnotationXml"] } }));
    runRequest(*this, drawing, [this](ITabroRequest& drawing) {
        // Null here means that the drawing wasn't stored; the title and document of the slide have
        // been changed by then.
        drawing.data().toBool() ? finishStored(request()["slideId"]) : finish(nullptr);
    });
}

void LessonSetSlideDataRequest::finishStored(const Value& slide)
{
    finish({ { "cmd", request()["cmd"] }, { "slideId", slide } });
}

} // namespace engine
