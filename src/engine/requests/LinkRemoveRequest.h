#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Takes away the button of the link `id`. The number of links removed: only the user's own can be.
class LinkRemoveRequest : public Request {
protected:
    void start() override
    {
        auto link = request();
        link.set("callback", callback());
        finishWith(Ask::REMOVE_LINK, link);
    }
};

} // namespace engine
