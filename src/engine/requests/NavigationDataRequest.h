#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The pages of the book `resource_id`: rows with `resource_id`, `title` and `order`, the page's number.
class NavigationDataRequest : public Request {
protected:
    void start() override
    {
        finishWith(Ask::GET_LINKS, { { "target", request()["resource_id"] }, { "resource_type", "page" } });
    }
};

} // namespace engine
