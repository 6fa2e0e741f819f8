/*
 * Ties the window's bar and close button to the editor inside it. The skin state follows from the
 * editor, whether it has a document open and whether it exports, and showDocument has it worked
 * out again when the editor reports a change. The skin then hides or disables the bar accordingly.
 */
#include "engine/editors/EditorView.h"

#include "engine/editors/EditorEvent.h"
#include "engine/editors/EditorSkins.h"
#include "runtime/views/Stage.h"

#include <QRegularExpression>

using namespace runtime;

namespace engine::editors {

void EditorView::partAdded(const PartSlot& part)
{
    WindowView::partAdded(part);
    if (part == previewBtn) {
        previewBtn->listen(pointer::Click, this, [this] {
            // The editor's flag decides: showDocument sets the button from it again.
            editor().setEditable(!previewBtn->isSelected());
            showDocument();
        });
    } else if (part == exportPdfBtn) {
        exportPdfBtn->listen(pointer::Click, this, [this] { editor().exportPdf(); });
    }
}

void EditorView::connectEditor()
{
    for (const auto& type :
        { Editor::OpenChange, EditorEvent::BEGIN_EXPORT_PDF, EditorEvent::END_EXPORT_PDF })
        editor().listen(type, this, &EditorView::showDocument);
}

void EditorView::connectName(
    TextInput& field, const QString& given, std::function<void(const QString&)> rename)
{
    field.listen(text::Change, this, [this, &field, rename = std::move(rename)] {
        if (editor().isOpen()) // its closing, too, ends a word that is being composed
            rename(field.text());
    });
    field.listen(text::Enter, this, [this] { stage()->setFocus(nullptr); });
    // Anchored, so the whole text has to match: for "Page \\d+" a click selects "Page 3" but
    // leaves "Page 3 bis" alone.
    const QRegularExpression isGiven(QRegularExpression::anchoredPattern(given));
    field.listen(pointer::Click, this, [&field, isGiven] {
        if (isGiven.match(field.text()).hasMatch())
            field.selectAll();
    });
}

QString EditorView::skinState() const
{
    // The button is tested first because editor() can't be asked before the window has its skin.
    if (!exportPdfBtn || !editor().isOpen())
        return "list";
    return editor().isExporting() ? "exporting" : "document";
}

void EditorView::showDocument()
{
    // Comes before the early return, since closing a document has to change the state too.
    invalidateSkinState();
    if (!editor().isOpen())
        return;
    previewBtn->setSelected(!editor().isEditable());
    showNames();
}

void EditorView::clickClose()
{
    // Asked on both paths, so the tap that leaves a document is counted before the next one may
    // close the window.
    const bool isMeant = _closeTaps.takes();
    if (editor().isOpen())
        dispatch(LeaveDocument);
    else if (isMeant)
        WindowView::clickClose();
}

// ---- Its look

void EditorViewSkin::build()
{
    // Comes first, as addButtons names one of these skins.
    addEditorSkins();
    WindowSkin::build();
    tools().setLayout(row({ .gap = 12, .across = Align::Center }));
}

void EditorViewSkin::addName(const char* part, const QString& help, double width)
{
    auto name = tools().make<TextInput>();
    name->setToolTip(help);
    name->setStyleName("bar");
    name->wish({ .width = width, .percentWidth = width }); // on narrow screens, its share
    offer(part, name);
}

void EditorViewSkin::addButtons(const char* previewLook)
{
    auto preview = tools().make<ToggleButton>();
    preview->setSkinName(previewLook);
    offer("previewBtn", preview);
    auto print = tools().make<Button>();
    print->setSkinName(ExportSkinName);
    offer("exportPdfBtn", print);
}

void EditorViewSkin::stateApplied()
{
    // During an export the bar stays in view but takes no input.
    tools().show(!isIn("list"));
    tools().setEnabled(!isIn("exporting"));
}

} // namespace engine::editors
