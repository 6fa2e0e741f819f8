#pragma once

#include "engine/editors/Editor.h"
#include "engine/players/frame/WindowSkin.h"
#include "engine/players/frame/WindowView.h"
#include "runtime/components/TextInput.h"
#include "runtime/views/DoubleTap.h"

namespace engine::editors {

// The window of an editor. Its bar has the names of what is open, shows it as others see it, and exports it.
// The close button leaves the open document first, and then the editor.
class EditorView : public WindowView {
public:
    static inline const runtime::EventType LeaveDocument = "leaveDocument";

    runtime::SkinPart<runtime::ToggleButton> previewBtn{ *this, "previewBtn",
        runtime::Need::Required }; // on: the document is only read, or played
    runtime::SkinPart<runtime::Button> exportPdfBtn{ *this, "exportPdfBtn", runtime::Need::Required };

    virtual Editor& editor() const = 0; // once the window has its skin

protected:
    virtual void showNames() = 0; // of what is in view
    void connectEditor(); // once it is there
    // A name that the user changes. Names that are given by themselves, such as "Page \\d+", give way to the
    // first word.
    void connectName(
        runtime::TextInput& field, const QString& given, std::function<void(const QString&)> rename);

    void partAdded(const runtime::PartSlot& part) override; // classes that override it call it first
    QString skinState() const override; // "list", "document", "exporting"
    void showData() override { } // its title says all
    void clickClose() override;

private:
    void showDocument();

    runtime::OnceForTwoTaps _closeTaps;
};

// Its look. A class of its own builds the bar from the left: the names, then the buttons.
class EditorViewSkin : public WindowSkin {
protected:
    void build() override;
    void addName(const char* part, const QString& help, double width);
    void addButtons(const char* previewLook);
    template <std::derived_from<Editor> E>
    void addEditor()
    {
        auto editor = content().make<E>();
        editor->fillParent();
        offer("loader", editor);
    }
    void stateApplied() override;
};

} // namespace engine::editors
