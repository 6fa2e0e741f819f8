#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// A picture or a movie, as VideoDataRequest gives it, with the `resource_type_code` of the parameters.
class SwfDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "SwfDataRequest"; }
    void play(const Value& resource) override
    {
        askSource(resource, [=, this](const Value& source) {
            finish(withGiven(
                { { "title", resource["title"] }, { "source", source } }, { "resource_type_code" }));
        });
    }
};

} // namespace engine
