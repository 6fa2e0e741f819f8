#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Changes the annotation set that `resource_id` stores. `action` is "remove", which takes the drawings with
// it, or "rename" with a `name`. Its data says nothing: read the list again.
class AnnotationsListEditRequest : public Request {
protected:
    void start() override
    {
        const auto id = request()["resource_id"];
        const auto action = request()["action"];
        if (action == "remove")
            finishWith(Ask::REMOVE_RESOURCE, { { "id", id }, { "cascade", true } });
        else if (action == "rename")
            finishWith(Ask::UPDATE_RESOURCE, { { "id", id }, { "title", request()["name"] } });
        else
            finish(nullptr);
    }
};

} // namespace engine
