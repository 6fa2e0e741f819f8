#pragma once

#include "engine/requests/ExerciseServiceRequest.h"

namespace engine {

// How the class did in the exercise `resource_id`, as JSON text, or null.
class ExerciseReportRequest : public ExerciseServiceRequest {
protected:
    void start() override
    {
        askService("stat_exe.php", { { "cod", request()["resource_id"].toText() } },
            [this](const Value& report) { finish(report); });
    }
};

} // namespace engine
