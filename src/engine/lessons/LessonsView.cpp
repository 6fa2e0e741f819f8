#include "engine/lessons/LessonsView.h"

#include "engine/editors/EditorEvent.h"
#include "engine/lessons/LessonSkins.h"
#include "engine/maps/MapSkins.h"
#include "engine/players/frame/WindowSkin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/events/Once.h"

using namespace runtime;

namespace engine::lessons {

using editors::EditorEvent;

namespace {

class LessonsViewDefaultSkin : public WindowSkin {
    void build() override
    {
        WindowSkin::build();
        tools().setLayout(row({ .gap = 12, .across = Align::Center }));
        addName("courseNameTxt", "Cliquer pour renommer le cours");
        addName("slideNameTxt", "Cliquer pour renommer la page");
        auto preview = tools().make<ToggleButton>();
        preview->setSkinName("maps.PlayPreviewBtnSkin");
        offer("previewBtn", preview);
        auto print = tools().make<Button>();
        print->setSkinName("maps.ExportButtonSkin");
        offer("exportPdfBtn", print);
        auto editor = content().make<CoursePrj>();
        editor->fillParent();
        offer("loader", editor);
    }
    void addName(const char* part, const char* help)
    {
        auto name = tools().make<TextInput>();
        name->setToolTip(help);
        name->wish({ .width = 180, .height = 36 });
        offer(part, name);
    }
    void stateApplied() override { tools().show(isIn("lesson")); }
};

void addSkins()
{
    once([] {
        addLessonSkins();
        maps::addMapSkins();
        skins::add<LessonsViewDefaultSkin>("lessons.LessonsViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "lessons.LessonsView", "lessons.LessonsViewDefaultSkin" } });
    });
}

} // namespace

LessonsView::LessonsView()
{
    addSkins();
}

void LessonsView::partAdded(const PartSlot& part)
{
    EditorView::partAdded(part);
    if (part == loader) {
        for (const auto& type :
            { WorkSpace::InViewChange, EditorEvent::BEGIN_EXPORT_PDF, EditorEvent::END_EXPORT_PDF })
            loader->listen(type, this, &LessonsView::showLesson);
    } else if (part == courseNameTxt) {
        courseNameTxt->listen(
            text::Change, this, [this] { loader->workSpace()->rename(courseNameTxt->text()); });
    } else if (part == slideNameTxt) {
        slideNameTxt->listen(
            text::Change, this, [this] { loader->workSpace()->renameSlide(slideNameTxt->text()); });
    } else if (part == previewBtn) {
        previewBtn->listen(pointer::Click, this, [this] {
            using namespace editors;
            loader->workSpace()->setDisplayMode(
                previewBtn->isSelected() ? displayMode::View : displayMode::Author);
        });
    } else if (part == exportPdfBtn) {
        exportPdfBtn->listen(pointer::Click, this, [this] { loader->exportPdf(); });
    }
}

void LessonsView::showLesson()
{
    invalidateSkinState();
    const auto& lesson = loader->workSpace();
    const auto* slide = lesson ? lesson->slide() : nullptr;
    if (!slide)
        return;
    const bool isWritten = lesson->displayMode() == editors::displayMode::Author;
    courseNameTxt->setText(lesson->getData().title);
    courseNameTxt->setEnabled(isWritten);
    slideNameTxt->setText(slide->title);
    slideNameTxt->setEnabled(isWritten && lesson->isSlideReadable());
    previewBtn->setSelected(!isWritten);
    for (Button* button : std::initializer_list<Button*>{ previewBtn.get(), exportPdfBtn.get() })
        button->setEnabled(!loader->isExporting());
}

} // namespace engine::lessons
