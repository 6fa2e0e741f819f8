#pragma once

#include "engine/players/base/DrawingStore.h"
#include "engine/players/base/Player.h"

namespace engine {

// Gets what an exercise needs, and keeps the user's answers and drawing. What was asked for an exercise that
// is no longer open is dropped.
class ExerciseController : public PlayerController {
public:
    void setRequestResponce(ITabroRequest& request) override;
    void setSelectedAnnotationId(const runtime::Value& id) override { _drawings.select(id); }

    // Answers take the place of those that were saved before them, until these are kept for good.
    void saveExerciseUserData(
        const runtime::Value& exercise, const runtime::Value& answers, const Autosave::Answer& answer);
    void keepExerciseUserData(const runtime::Value& exercise) { _drafts.erase(exercise.toText()); }
    void saveExerciseToolsData(
        const runtime::Value& place, const runtime::Value& drawing, const Autosave::Answer& answer)
    {
        _drawings.save(place, drawing, answer);
    }
    const runtime::Value& drawingPlace() const { return _drawings.place(); } // as loaded last
    void loadExerciseUserData();
    void loadDrawingToolsData() { _drawings.load(data()["resource_id"]); }

    // How the class did, and what one pupil answered: for teachers only.
    void createReport();
    void getUserView(const runtime::Value& pupil);

protected:
    void load() override;

private:
    bool isTeacher() const { return _opening["config"]["enableTeacher"].toBool(); }

    DrawingStore _drawings{ *this };
    runtime::Value _opening; // what has come of the exercise that is being opened
    bool _isOpen = false;
    std::map<QString, runtime::Value> _drafts; // by exercise: the number of the answers that may be replaced
};

} // namespace engine
