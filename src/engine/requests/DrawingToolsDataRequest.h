#pragma once

#include "engine/requests/DrawingRequest.h"
#include "engine/requests/StoredDocument.h"

namespace engine {

// The user's drawing over a resource, as the text of its document, or null. Parameters: `target` or
// `resource_id`, and `order`, the number of the annotation set.
class DrawingToolsDataRequest : public DrawingRequest {
protected:
    void start() override
    {
        const auto target = request()[request()["target"].isTruthy() ? "target" : "resource_id"];
        askNewest(
            drawingsOn(target), [this](const Value& drawing) { finish(document::text(drawing["content"])); });
    }
};

} // namespace engine
