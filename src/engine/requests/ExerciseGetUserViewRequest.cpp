/*
 * Asks the service for a pupil's answers, marks the activities with showingReport and returns them
 * as JSON text.
 */
#include "engine/requests/ExerciseGetUserViewRequest.h"

#include "runtime/values/Json.h"

namespace engine {

void ExerciseGetUserViewRequest::start()
{
    const auto pupil = request();
    askService("leggi_exe.php",
        { { "nome", pupil["name"].toText() }, { "cognome", pupil["surname"].toText() },
            { "cod", pupil["resource_id"].toText() } },
        [this](const Value& text) {
            // The service's text is unchecked, so one that can't be parsed ends in null.
            const auto answers = runtime::json::parse(text.toText());
            if (!answers)
                return finish(nullptr);
            // Activities may come in a list or under names; the two loops cover both.
            for (auto activity : answers->items())
                activity.set("showingReport", true);
            for (auto [name, activity] : answers->entries())
                activity.set("showingReport", true);
            finish(runtime::json::write(*answers));
        });
}

} // namespace engine
