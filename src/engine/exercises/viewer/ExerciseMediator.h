#pragma once

#include "engine/exercises/viewer/ExerciseController.h"
#include "engine/exercises/viewer/ExerciseViewerView.h"

namespace engine {

// Opens exercises and saves what the user does in them: after each check, some seconds after a change, and by
// every road out. A class's or a pupil's answers are shown, never saved.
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
    void save();
    void saveSoon();
    void saveAnswers(bool isChecked);
    void saveDrawing();
    // A list of pupils comes with a teacher who looks at their work.
    bool isOwnWork() const { return controller().data()["usersList"].isNothing(); }

    ExerciseController& exercises() const { return static_cast<ExerciseController&>(controller()); }
    ExerciseViewerView* exerciseView() const { return static_cast<ExerciseViewerView*>(view().get()); }

    bool _answersChanged = false;
    bool _drawingChanged = false;
    runtime::Timer _saving{ [this] {
        save(); // while the user writes on
    } };
};

using ExerciseFactory = PlayerFactoryFor<ExerciseMediator>;

} // namespace engine
