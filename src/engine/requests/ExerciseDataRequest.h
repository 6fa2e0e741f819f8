#pragma once

#include "engine/requests/ResourceFilesRequest.h"

namespace engine {

// The exercise `resource_id`: its `title`, and `source`, the address of its file. All its other files lie
// beside that one.
class ExerciseDataRequest : public ResourceFilesRequest {
protected:
    const char* debugName() const override { return "ExerciseDataRequest"; }
    void play(const Value& exercise) override
    {
        askFiles(exercise, [=, this] {
            finish({ { "title", exercise["title"] }, { "source", launchFile(exercise)["address"] } });
        });
    }
};

} // namespace engine
