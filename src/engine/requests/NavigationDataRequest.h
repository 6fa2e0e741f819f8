#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The pages of the book `resource_id`: rows with `resource_id`, `title` and `order`, the page's number.
class NavigationDataRequest : public Request {
protected:
    void start() override
    {
        ask(Ask::GET_LINKS, { { "target", request()["resource_id"] }, { "resource_type", "page" } },
            [this](const Value& pages) { finish(pages); });
    }
};

} // namespace engine
