#pragma once

#include "engine/board/tools/ToolsBar.h"
#include "engine/exercises/exercise/Exercise.h"
#include "engine/players/users/WorkView.h"

namespace engine {

// The window of an exercise, with the user's drawing over it.
class ExerciseViewerView : public WorkView {
public:
    static inline const runtime::EventType DrawingChange = "drawingChange"; // the user has drawn or written

    runtime::SkinPart<Exercise> exercise{ *this, "exercise", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> glossaryButton{ *this, "glossaryButton" };
    runtime::SkinPart<ToolsBar> drawingTools{ *this, "drawingTools" };

    ExerciseViewerView();
    QStringList styleClasses() const override { return { "ExerciseViewerView" }; }

    void setData(const runtime::Value& data) override;
    void dispose() override;

    // Null as long as there is nothing of the user's own: before all is shown, and while others' is.
    runtime::Value exerciseUserData() const;
    void setExerciseUserData(const runtime::Value& answers);
    void setExerciseReportData(const runtime::Value& report);
    void setExerciseUserView(const runtime::Value& answers); // a pupil's, to be looked at
    runtime::Value drawingToolsData() const;
    void setDrawingToolsData(const runtime::Value& drawing);
    bool hasWork() const; // an answer or a drawing
    bool hasDrawing() const { return _isDrawn && !_board->annotationsData().isSame({}); }
    void finishInput(); // what is being written counts, in the exercise and on its drawing

protected:
    void showData() override;
    void showWork(const runtime::Value& work) override;
    void partAdded(const runtime::PartSlot& part) override;
    QString skinState() const override;

private:
    bool showExercise();
    void leaveWork(bool comesBack);
    void returnToPupil(runtime::Event& question);
    void say(const QString& text);

    std::shared_ptr<AnnotationsBoard> _board = std::make_shared<AnnotationsBoard>();
    bool _isShown = false; // the exercise of the data
    bool _isDrawn = false; // with its drawing
    bool _showAlert = false;
    runtime::Value _left; // the pupil whose work comes back after the class's results
    QString _asked; // the name of one who was chosen there
};

} // namespace engine
