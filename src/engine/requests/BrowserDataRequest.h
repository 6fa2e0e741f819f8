#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// What a web page is shown from. Parameter: `resource_id`. The resource's `title` and `source`, the address
// of a file or, with `web_url`, one of the web; `forceExternal` when the book wants it in the system browser.
class BrowserDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "BrowserDataRequest"; }
    void play(const Value& resource) override;
};

} // namespace engine
