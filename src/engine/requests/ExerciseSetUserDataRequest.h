#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Saves the user's answers, the text `data`, for the exercise `resource_id`. Earlier ones are kept.
class ExerciseSetUserDataRequest : public Request {
protected:
    void start() override
    {
        finishWith(Ask::ADD_RESOURCE,
            { { "target", request()["resource_id"] }, { "content", request()["data"] },
                { "resource_type", "exercise_user_data" } });
    }
};

} // namespace engine
