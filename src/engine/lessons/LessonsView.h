#pragma once

#include "engine/editors/EditorView.h"
#include "engine/lessons/CoursePrj.h"

namespace engine::lessons {

// The window of the lesson editor. Its bar has the names of the open lesson and of the slide in view, plays
// the lesson and exports it.
class LessonsView : public editors::EditorView {
public:
    template <class T>
    using Part = runtime::SkinPart<T>;
    static constexpr auto Required = runtime::Need::Required;
    Part<CoursePrj> loader{ *this, "loader", Required };
    Part<runtime::TextInput> courseNameTxt{ *this, "courseNameTxt", Required };
    Part<runtime::TextInput> slideNameTxt{ *this, "slideNameTxt", Required };
    Part<runtime::ToggleButton> previewBtn{ *this, "previewBtn", Required }; // on: the lesson is played
    Part<runtime::Button> exportPdfBtn{ *this, "exportPdfBtn", Required };

    LessonsView();
    QStringList styleClasses() const override { return { "lessons.LessonsView" }; }
    editors::Editor& editor() const override { return *loader; }

protected:
    void partAdded(const runtime::PartSlot& part) override;
    QString skinState() const override { return loader && loader->isOpen() ? "lesson" : "list"; }

private:
    void showLesson();
};

} // namespace engine::lessons
