#pragma once

#include "engine/requests/ExerciseServiceRequest.h"

namespace engine {

// What the pupil `name` `surname` answered in the exercise `resource_id`, as JSON text that is to be looked
// at only, or null.
class ExerciseGetUserViewRequest : public ExerciseServiceRequest {
protected:
    void start() override;
};

} // namespace engine
