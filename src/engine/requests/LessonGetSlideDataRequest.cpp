#include "engine/requests/LessonGetSlideDataRequest.h"

#include "engine/requests/StoredDocument.h"

namespace engine {

void LessonGetSlideDataRequest::start()
{
    askMaybe(Ask::RESOURCE_REQUEST, { { "resource", request()["slideId"] } }, [this](const Value& rows) {
        auto slide = withGiven(data(), { "cmd", "displayMode", "playAnnotationData" });
        const auto xml = document::xml(rows.at(0)["content"]);
        slide.set("xmlData", xml ? xml : document::empty());
        rows.isNothing() ? finish(slide) : addAnnotations(slide);
    });
}

void LessonGetSlideDataRequest::addAnnotations(Value slide)
{
    askMaybe(Ask::GET_LINKS, { { "target", request()["slideId"] }, { "user", "current" } },
        [=, this](const Value& links) {
            askMaybe(Ask::RESOURCE_REQUEST, { { "resource", last(links)["resource_id"] } },
                [=, this](const Value& rows) mutable {
                    slide.set("playAnnotationData", document::xml(rows.at(0)["content"]));
                    finish(slide);
                });
        });
}

} // namespace engine
