#pragma once

#include "engine/requests/SettingsRequest.h"

namespace engine {

// What holds for all exercises of the book, a document.
class ExerciseSettingsRequest : public SettingsRequest {
public:
    ExerciseSettingsRequest()
        : SettingsRequest("exercise")
    {
    }
};

} // namespace engine
