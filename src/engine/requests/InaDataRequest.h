#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// A clip from a broadcaster's archive. Parameter: `resource_id`. `source`, the address of the clip,
// `media_type`, "audio" or "video", and texts that describe it; null when it can't be played.
class InaDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "InaDataRequest"; }
    void play(const Value& resource) override;

private:
    static Value clip(const Value& resource, const Xml& metadata);
};

} // namespace engine
