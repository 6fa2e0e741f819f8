/*
 * Builds the window of the lesson editor and ties its two name fields to the open lesson. The
 * constructor registers the skins, the default skin creates the parts, and partAdded connects them
 * as they arrive. Names typed there go to the work space, and showNames brings the current ones
 * back.
 */
#include "engine/lessons/LessonsView.h"

#include "engine/lessons/LessonSkins.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/events/Once.h"

using namespace runtime;

namespace engine::lessons {
namespace {

class LessonsViewDefaultSkin : public editors::EditorViewSkin {
    void build() override
    {
        EditorViewSkin::build();
        addName("courseNameTxt", "Cliquer pour renommer le cours", 180);
        addName("slideNameTxt", "Cliquer pour renommer la page", 140);
        addButtons("lessons.PlayPreviewBtnSkin");
        addEditor<CoursePrj>();
    }
};

} // namespace

LessonsView::LessonsView()
{
    // Comes first, since the default skin has a button with one of these looks.
    addLessonSkins();
    once([] {
        skins::add<LessonsViewDefaultSkin>("lessons.LessonsViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "lessons.LessonsView", "lessons.LessonsViewDefaultSkin" } });
    });
}

void LessonsView::partAdded(const PartSlot& part)
{
    EditorView::partAdded(part);
    // The functions below look for the loader only when a name is entered, so the parts may arrive
    // in any order. By then a lesson must be open.
    if (part == loader)
        connectEditor();
    else if (part == courseNameTxt)
        connectName(*courseNameTxt, CourseData().title,
            [this](const QString& name) { loader->workSpace()->rename(name); });
    else if (part == slideNameTxt)
        connectName(*slideNameTxt, "Page \\d+",
            [this](const QString& name) { loader->workSpace()->renameSlide(name); });
}

void LessonsView::showNames()
{
    // Must only be called while a lesson is open. It may still have no slide in view, and then the
    // name of the slide is empty.
    const auto& lesson = *loader->workSpace();
    courseNameTxt->setText(lesson.getData().title);
    courseNameTxt->setEnabled(loader->isEditable());
    slideNameTxt->setText(lesson.slide() ? lesson.slide()->title : QString());
    slideNameTxt->setEnabled(loader->isEditable() && lesson.isSlideReadable());
}

} // namespace engine::lessons
