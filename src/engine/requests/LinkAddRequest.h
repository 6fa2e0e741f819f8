#pragma once

#include "engine/requests/PagePlace.h"
#include "engine/requests/Request.h"

namespace engine {

// Puts a button for `resource_id` on a page; see placeOnPage() for the other parameters. The id of the new
// link.
class LinkAddRequest : public Request {
protected:
    void start() override
    {
        placeOnPage(request(), "target_id");
        finishWith(Ask::ADD_LINK, request());
    }
};

} // namespace engine
