#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Saves the user's answers, the text `data`, for the exercise `resource_id`. Earlier ones are kept, but for
// those whose number is `replaces`. The number under which these are kept; null: they aren't.
class ExerciseSetUserDataRequest : public Request {
protected:
    void start() override
    {
        const auto id = request()["replaces"];
        if (id.isNothing())
            return add();
        ask(Ask::UPDATE_RESOURCE, { { "id", id }, { "content", request()["data"] } },
            [=, this](const Value& changed) { changed.toBool() ? finish(id) : add(); });
    }

private:
    void add()
    {
        finishWith(Ask::ADD_RESOURCE,
            { { "target", request()["resource_id"] }, { "content", request()["data"] },
                { "resource_type", "exercise_user_data" } });
    }
};

} // namespace engine
