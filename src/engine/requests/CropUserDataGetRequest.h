#pragma once

#include "engine/requests/Request.h"

namespace engine {

// How the user has arranged the window of a crop, or null. Parameters: `target`, the crop, and `order`, the
// number of the annotation set.
class CropUserDataGetRequest : public Request {
protected:
    void start() override
    {
        const auto links = withGiven(ownLinks(request()["target"], "settings"), { "order" });
        ask(Ask::GET_LINKS, links, [this](const Value& links) {
            askResource(
                links.at(0)["resource_id"], [this](const Value& settings) { finish(contentOf(settings)); });
        });
    }
};

} // namespace engine
