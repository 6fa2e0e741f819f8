#pragma once

#include "engine/editors/EditorView.h"
#include "engine/lessons/CoursePrj.h"

namespace engine::lessons {

// The window of the lesson editor. Its bar has the names of the open lesson and of the slide in view.
class LessonsView : public editors::EditorView {
public:
    runtime::SkinPart<CoursePrj> loader{ *this, "loader", runtime::Need::Required };
    runtime::SkinPart<runtime::TextInput> courseNameTxt{ *this, "courseNameTxt", runtime::Need::Required };
    runtime::SkinPart<runtime::TextInput> slideNameTxt{ *this, "slideNameTxt", runtime::Need::Required };

    LessonsView();
    QStringList styleClasses() const override { return { "lessons.LessonsView" }; }
    editors::Editor& editor() const override { return *loader; }

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void showNames() override;
};

} // namespace engine::lessons
