/*
 * Reads a slide's document and then the user's latest drawing on it. The slide's row comes first
 * and its document is put into data(); addDrawing() then takes the last link of the current user
 * to the slide and adds that drawing to the same record. When the slide isn't found, no drawing is
 * looked for.
 */
#include "engine/requests/LessonGetSlideDataRequest.h"

#include "engine/requests/StoredDocument.h"

namespace engine {

void LessonGetSlideDataRequest::start()
{
    askMaybe(Ask::RESOURCE_REQUEST, { { "resource", request()["slideId"] } }, [this](const Value& rows) {
        auto slide = withGiven(data(), { "cmd", "displayMode", "slideId", "playAnnotationData" });
        const auto content = rows.at(0)["content"];
        // A slide that exists without content is new and gets an empty document, which tells it
        // from a slide that is missing.
        const bool isNew = !rows.isNothing() && !content.isTruthy();
        slide.set("xmlData", isNew ? document::empty() : document::xml(content));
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
