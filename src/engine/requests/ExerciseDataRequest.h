#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// The exercise `resource_id`: its `title`, and `source`, the address of its file. All its other files lie
// beside that one.
class ExerciseDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "ExerciseDataRequest"; }
    void start() override
    {
        askResource(request()["resource_id"], [this](const Value& exercise) {
            askFiles(exercise, [=, this] {
                finish({ { "title", exercise["title"] }, { "source", launchFile(exercise)["address"] } });
            });
        });
    }
};

} // namespace engine
