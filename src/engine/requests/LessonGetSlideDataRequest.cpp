#include "engine/requests/LessonGetSlideDataRequest.h"

#include "engine/requests/StoredDocument.h"

namespace engine {

void LessonGetSlideDataRequest::start()
{
    askMaybe(Ask::RESOURCE_REQUEST, { { "resource", request()["slideId"] } }, [this](const Value& rows) {
        auto slide = withGiven(data(), { "cmd", "displayMode", "playAnnotationData" });
        const auto xml = document::xml(rows.at(0)["content"]);
        slide.set("xmlData", xml ? xml : document::empty());
        rows.isNothing() ? finish(slide) : addDrawing();
    });
}

void LessonGetSlideDataRequest::addDrawing()
{
    const auto add = [this](const Value& drawings) {
        auto slide = data();
        slide.set("playAnnotationData", document::xml(drawings.at(0)["content"]));
        finish(slide);
    };
    askMaybe(Ask::GET_LINKS, { { "target", request()["slideId"] }, { "user", "current" } },
        [=, this](const Value& links) {
            if (links.isNothing())
                return add(nullptr);
            askMaybe(Ask::RESOURCE_REQUEST, { { "resource", last(links)["resource_id"] } }, add);
        });
}

} // namespace engine
