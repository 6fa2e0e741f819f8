#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// What a video or a sound is played from. Parameter: `resource_id`. The resource's `title` and `source`, the
// address of the file; null when there is none.
class VideoDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "VideoDataRequest"; }
    void play(const Value& resource) override
    {
        askSource(resource, [=, this](const Value& source) {
            finish({ { "title", resource["title"] }, { "source", source } });
        });
    }
};

} // namespace engine
