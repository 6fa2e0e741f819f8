#pragma once

#include "engine/core/DrawingStore.h"
#include "engine/core/Player.h"

namespace engine {

// Gets what an exercise needs, and keeps the user's answers and drawing. What was asked for an exercise that
// is no longer open is dropped.
class ExerciseController : public PlayerController {
public:
    void setRequestResponce(ITabroRequest& request) override;
    void setSelectedAnnotationId(const runtime::Value& id) override { _drawings.select(id); }

    // After each check they are kept for good; what is saved until the next one takes the place of each
    // other.
    void saveExerciseUserData(const runtime::Value& answers, bool isChecked);
    void saveExerciseToolsData(const runtime::Value& drawing) { _drawings.save(drawing); }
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
    runtime::Value _draft; // the number of the answers that were saved since the last check
    bool _savesDraft = false;
};

} // namespace engine
