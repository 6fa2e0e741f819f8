#pragma once

#include "engine/board/AnnotationsVO.h"
#include "runtime/components/PointerDrag.h"
#include "runtime/components/TextInput.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/events/FrameClock.h"

namespace engine {

namespace PostItEvent {
inline const runtime::EventType SAVE = "save"; // something other than the text has changed
inline const runtime::EventType DELETE = "delete"; // the user wants it gone; bubbles
} // namespace PostItEvent

// A coloured note with a text. A tap opens it to write; held for a moment, it follows the finger; it folds to
// a small square. What is typed sends text::Change, which bubbles.
class AnnotationsBoardPostIt : public runtime::Component {
public:
    static constexpr unsigned DEFAULT_WIDTH = 250;
    static constexpr unsigned DEFAULT_HEIGHT = 200;

    template <class T>
    using Part = runtime::SkinPart<T>;
    Part<runtime::View> dragArea{ *this, "dragArea", runtime::Need::Required };
    Part<runtime::View> resizeArea{ *this, "resizeArea", runtime::Need::Required };
    Part<runtime::TextArea> textArea{ *this, "textArea", runtime::Need::Required };
    Part<runtime::Button> decreaseFontSizeBtn{ *this, "decreaseFontSizeBtn", runtime::Need::Required };
    Part<runtime::Button> increaseFontSizeBtn{ *this, "increaseFontSizeBtn", runtime::Need::Required };
    Part<runtime::Button> saveBtn{ *this, "saveBtn", runtime::Need::Required };
    Part<runtime::Button> deleteBtn{ *this, "deleteBtn", runtime::Need::Required };
    Part<runtime::ToggleButton> maxMinBtn{ *this, "maxMinBtn", runtime::Need::Required };

    AnnotationsBoardPostIt();
    QStringList styleClasses() const override { return { "AnnotationsBoardPostIt" }; }

    bool isOpen() const { return _isOpen; }
    void openNotes();
    void closeNotes();
    void setTextEditable(bool isEditable);

    // Its place is in the pixels of whatever holds it. An empty text, and a number that is 0 or missing, say
    // nothing.
    NoteRecord postItData() const;
    void setPostItData(const NoteRecord& data);

protected:
    void partAdded(const runtime::PartSlot& part) override;
    QString skinState() const override;
    void leftStage() override;

private:
    void press(runtime::PointerEvent& press);
    void hold();
    void tap();
    void resize(runtime::PointerEvent& press);
    void fold();
    void askToDelete();
    void setOpen(bool isOpen);
    void stayOnPage();
    void stepFontSize(int step);
    void save() { dispatch(PostItEvent::SAVE); }

    bool _isOpen = true;
    bool _isEditable = false;
    std::optional<QSizeF> _openSize; // before it was folded
    QString _text; // until there is a text area
    double _fontSize;
    runtime::Timer _hold{ [this] {
        hold();
    } };
    runtime::PointerDrag _drag{ *this };
    std::optional<QPointF> _grabbed; // held at this point
};

} // namespace engine
