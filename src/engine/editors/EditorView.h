#pragma once

#include "engine/editors/Editor.h"
#include "engine/players/frame/WindowView.h"

namespace engine::editors {

// The window of an editor. Its close button leaves the open document first, and then the editor.
class EditorView : public WindowView {
public:
    static inline const runtime::EventType LeaveDocument = "leaveDocument";

    virtual Editor& editor() const = 0; // once the window has its skin

protected:
    void showData() override { } // its title says all
    void clickClose() override
    {
        editor().isOpen() ? (void)dispatch(LeaveDocument) : WindowView::clickClose();
    }
};

} // namespace engine::editors
