#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The books of the user. A host that knows only the open book never answers, and the panel asks each time
// that it is shown: the question before gives way.
class ResourcesPanelBooksRequest : public Request {
protected:
    void start() override
    {
        const auto siblings = parent()->children();
        for (const auto& sibling : siblings) {
            if (sibling.get() != this && dynamic_cast<ResourcesPanelBooksRequest*>(sibling.get()))
                parent()->remove(sibling.get());
        }
        finishWith(Ask::GET_USER_BOOKS, { { "user_id", "current" } });
    }
};

} // namespace engine
