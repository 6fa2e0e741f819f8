#pragma once

#include "engine/requests/PagePlace.h"
#include "engine/requests/Request.h"

namespace engine {

// Moves the button of the link `id`; see placeOnPage() for the other parameters. The number of links changed:
// only the user's own can be.
class LinkUpdateRequest : public Request {
protected:
    void start() override
    {
        auto link = request();
        placeOnPage(link, "new_target_id");
        link.set("callback", callback());
        finishWith(Ask::UPDATE_LINK, link);
    }
};

} // namespace engine
