#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Stores a new annotation set. Parameters: its `id`, `name` and `user_id`, and `target`, the resource of the
// book. The new set as AnnotationsListRequest lists it, or null.
class AnnotationsListAddRequest : public Request {
protected:
    void start() override;
};

} // namespace engine
