#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Keeps how the user has arranged the window of a crop, once for each annotation set. Parameters:
// `resource_id`, the crop, `data`, which is null to forget it, and `order`, the number of the set. An empty
// record; null: it wasn't stored.
class CropUserDataSetRequest : public Request {
protected:
    void start() override;
};

} // namespace engine
