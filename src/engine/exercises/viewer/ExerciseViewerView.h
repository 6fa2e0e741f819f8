#pragma once

#include "engine/board/tools/ToolsBar.h"
#include "engine/exercises/exercise/Exercise.h"
#include "engine/players/frame/WindowView.h"
#include "engine/players/sets/AnnotationsPanel.h"
#include "engine/players/sets/FavoriteButton.h"
#include "engine/players/users/UsersPanel.h"

namespace engine {

// The window of an exercise, with the user's drawing over it.
class ExerciseViewerView : public WindowView {
public:
    static inline const runtime::EventType DrawingChange = "drawingChange"; // the user has drawn or written

    runtime::SkinPart<Exercise> exercise{ *this, "exercise", runtime::Need::Required };
    runtime::SkinPart<runtime::Button> glossaryButton{ *this, "glossaryButton" };
    runtime::SkinPart<ToolsBar> drawingTools{ *this, "drawingTools" };
    runtime::SkinPart<players::FavoriteButton> favoriteButton{ *this, "favoriteButton" };
    runtime::SkinPart<AnnotationsPanel> annotationsPanel{ *this, "annotationsPanel" };
    runtime::SkinPart<UsersPanel> usersPanel{ *this,
        "usersPanel" }; // for a teacher who looks at pupils' work

    ExerciseViewerView();
    QStringList styleClasses() const override { return { "ExerciseViewerView" }; }

    void setData(const runtime::Value& data) override;
    void setIsFavorite(bool isFavorite) override;
    void setAnnotationsList(const runtime::Value& sets) override;
    void dispose() override;

    // Null as long as there is nothing of the user's own: before all is shown, and while others' is.
    runtime::Value exerciseUserData() const;
    void setExerciseUserData(const runtime::Value& answers);
    void setExerciseReportData(const runtime::Value& report);
    runtime::Value drawingToolsData() const;
    void setDrawingToolsData(const runtime::Value& drawing);
    void finishInput(); // what is being written counts, in the exercise and on its drawing

protected:
    void showData() override;
    void partAdded(const runtime::PartSlot& part) override;
    void commitProperties() override;
    QString skinState() const override;

private:
    bool showExercise();
    void showPupil(runtime::Event& question);

    std::shared_ptr<AnnotationsBoard> _board = std::make_shared<AnnotationsBoard>();
    std::shared_ptr<runtime::Owner> _pupil; // whose work is awaited
    bool _isShown = false; // the exercise of the data
    bool _isDrawn = false; // with its drawing
    bool _showAlert = false;
    bool _isFavorite = false;
    runtime::Value _sets;
};

} // namespace engine
