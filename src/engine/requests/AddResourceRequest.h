#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Stores something of the user's. Parameters: what ADD_RESOURCE takes; with `file_upload` also a file, `data`
// and `fileName`, which is saved first. The id of the new resource; null, and nothing is added, when that
// fails.
class AddResourceRequest : public Request {
protected:
    void start() override;

private:
    void saveFile();
};

} // namespace engine
