#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The chapters of the book `target_id`. With `hasBookParts` only those whose files are here.
class ResourcesPanelTreeRequest : public Request {
protected:
    void start() override
    {
        finishWith(Ask::GET_LINKS,
            { { "target", request()["target_id"] }, { "resource_type", "book_structure" },
                { "excludeMissingAssets", request()["hasBookParts"] } });
    }
};

} // namespace engine
