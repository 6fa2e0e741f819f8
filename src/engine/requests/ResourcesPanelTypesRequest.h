#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The learning types that a user may choose from, with the `assets` of their icons: all, or with a `book_id`
// those that the book uses.
class ResourcesPanelTypesRequest : public Request {
protected:
    void start() override
    {
        askLearningTypes(request(), [this](const Value& types) { finish(types); });
    }
};

} // namespace engine
