#pragma once

#include "engine/requests/Request.h"

namespace engine {

// A sound or a film that an exercise names by a code in the names of its files. Parameters: `resource_ref`,
// the code, and `use`, "audio" or "video". The result is the object of the parameters with `source`, the
// file's address, or null when there is no such file.
class ResourcesRefRequest : public Request {
protected:
    const char* debugName() const override { return "ResourcesRefRequest"; }
    void start() override;

private:
    void readDescriptor(const QString& name);
    void askMedia(const QString& name);
};

} // namespace engine
