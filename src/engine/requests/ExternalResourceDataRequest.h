#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// The file that another application opens: its address in `source`, or null. Parameter: `resource_id`.
class ExternalResourceDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "ExternalResourceDataRequest"; }
    void play(const Value& resource) override
    {
        askSource(resource, [this](const Value& source) { finish({ { "source", source } }); });
    }
};

} // namespace engine
