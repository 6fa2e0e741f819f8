#pragma once

#include "engine/viewer/page/PageButton.h"
#include "runtime/components/TextInput.h"

namespace engine {

// A place on the page where the user writes. A tap opens a box over it; only the box's close button puts it
// away again.
class ZoomEditButton : public PageButton {
public:
    static inline const runtime::EventType NoteChange = "noteChange"; // by the user

    explicit ZoomEditButton(const Frame& frame)
        : PageButton(frame)
    {
    }

    // As it is stored: the text, and whether the box is open. Empty: nothing was ever written.
    const QString& note() const { return _note; }
    void setNote(const QString& note);

    const QString& text() const { return _text; }
    bool isOpened() const { return _opened; }

protected:
    void clicked(runtime::PointerEvent& event) override;
    void drag(runtime::DragStartEvent&) override { }
    void commitProperties() override;

private:
    void changed();
    void setOpened(bool isOpened);
    void makeBox();
    void edit();
    void stopEditing();
    void onStageClick(runtime::PointerEvent& event);
    void close(runtime::Event& click);

    QString _note;
    QString _text;
    bool _opened = false;
    std::size_t _place = 0; // among the marks, while it stands above them

    std::shared_ptr<runtime::TextArea> _box; // made when the note first opens, and the button with it
    std::shared_ptr<runtime::Button> _closeButton; // while somebody writes
};

} // namespace engine
