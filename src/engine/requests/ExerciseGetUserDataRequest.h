#pragma once

#include "engine/requests/Request.h"
#include "engine/requests/Unquoted.h"

namespace engine {

// The answers that the user saved last for the exercise `resource_id`, as JSON text, or null.
class ExerciseGetUserDataRequest : public Request {
protected:
    void start() override
    {
        askNewest(ownLinks(request()["resource_id"], "exercise_user_data"), [this](const Value& saved) {
            const auto answers = saved["content"];
            finish(answers.isText() ? unquoted(answers.toText()) : answers);
        });
    }
};

} // namespace engine
