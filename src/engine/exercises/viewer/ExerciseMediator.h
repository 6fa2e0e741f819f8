#pragma once

#include "engine/exercises/viewer/ExerciseController.h"
#include "engine/exercises/viewer/ExerciseViewerView.h"
#include "engine/requests/StoredDocument.h"

namespace engine {

// Opens exercises and stores what the user does in them, also at each check. A class's or a pupil's answers
// are shown, never stored.
class ExerciseMediator : public PlayerMediator {
public:
    ExerciseMediator();
    void show() override;

protected:
    std::shared_ptr<PlayerView> makeView() const override { return std::make_shared<ExerciseViewerView>(); }
    void showData(const runtime::Value& opening) override;
    void saveWork() override;
    void loadWork() override { exercises().loadDrawingToolsData(); }
    runtime::Value closingInfo() const override;

private:
    void listenTo(PlayerView& view);
    runtime::Value openAnswers(const runtime::Value& loaded); // those to show
    void showDrawing(runtime::Event& event);
    runtime::Value exercise() const { return controller().data()["resource_id"]; }
    runtime::Value drawing() const { return document::text(exerciseView()->drawingToolsData()); }
    // A list of pupils comes with a teacher who looks at their work.
    bool isOwnWork() const { return controller().data()["usersList"].isNothing(); }

    ExerciseController& exercises() const { return static_cast<ExerciseController&>(controller()); }
    ExerciseViewerView* exerciseView() const { return static_cast<ExerciseViewerView*>(view().get()); }

    bool _haveAnswersChanged = false; // by the user, since they were shown or read
    bool _hasDrawn = false; // since the drawing was shown
    Autosave _answers{ *this, "vos réponses à un exercice",
        [this] {
            return std::exchange(_haveAnswersChanged, false) ? exerciseView()->exerciseUserData()
                                                             : runtime::Value();
        },
        [this](const runtime::Value& exercise, const runtime::Value& made, const Autosave::Answer& answer) {
            exercises().saveExerciseUserData(exercise, made, answer);
        } };
    Autosave _drawing{ *this, "ce que vous avez dessiné ou écrit sur un exercice",
        [this] { return drawing(); },
        [this](const runtime::Value& place, const runtime::Value& made, const Autosave::Answer& answer) {
            exercises().saveExerciseToolsData(place, made, answer);
        } };
};

using ExerciseFactory = PlayerFactoryFor<ExerciseMediator>;

} // namespace engine
