#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// The file that lists the pictures of a gallery, with the pictures beside it. Parameter: `resource_id`. The
// resource's `title` and `source`, the address of the file or null.
class GalleryDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "GalleryDataRequest"; }
    void play(const Value& resource) override;
};

} // namespace engine
