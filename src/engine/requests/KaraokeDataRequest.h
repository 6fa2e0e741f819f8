#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// What a text is read aloud from. Parameter: `resource_id`. The addresses `media_file`, `captions_file` and
// `image`, each only when there is one, and what the content of the resource says about their look. When a
// file of the book names them, there is the `title` instead. A launch file of any other kind is the `source`.
class KaraokeDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "KaraokeDataRequest"; }
    void play(const Value& resource) override;

private:
    void readDescriptor(const Value& resource);
};

} // namespace engine
