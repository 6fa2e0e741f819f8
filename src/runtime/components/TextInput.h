#pragma once

#include "runtime/components/Component.h"
#include "runtime/components/TextView.h"

namespace runtime {

namespace text {
inline const EventType Change = "textChange"; // the user changed it; setting it from code sends nothing
inline const EventType Enter = "enter"; // typed in a field of one line
inline const EventType Commit = "textCommit"; // an edit that changed the text has ended
} // namespace text

// A text to type, of one line. Its skin offers the part "textDisplay", in which the text stands, and may
// show the states "normal", "focused" and "disabled".
class TextInput : public Component {
public:
    SkinPart<View> textDisplay{ *this, "textDisplay", Need::Required };

    TextInput();
    QStringList styleClasses() const override { return { "TextInput" }; }

    QString text() const { return _view->native().text(); }
    void setText(const QString& text);
    void setPrompt(const QString& prompt) { _view->setPrompt(prompt); }
    void setMasked(bool masked); // a password
    void setMaxLength(int length); // 0: none
    // Asked before typing, a paste or a composition arrives, which it may refuse as a whole; deletions
    // always pass.
    void setAccepts(std::function<bool(const QString& insertion)> accepts);
    void setEditable(bool editable);
    void selectAll();

    void setTextSize(double pixels);
    void setTextColor(QColor color) { _view->setColor(color); }
    void setAlign(Qt::Alignment align) { _view->setAlign(align); }
    void setPadding(QMarginsF padding); // around the text, inside the part

    void takeFocus();

protected:
    explicit TextInput(bool hasLines);
    QString skinState() const override;
    void partAdded(const PartSlot& part) override;
    void partRemoved(const PartSlot& part) override;
    void enabledChanged() override;

private:
    bool isForText(const PointerEvent& event) const;
    void onPress(PointerEvent& event);
    void onDoubleClick(PointerEvent& event);
    void onKey(KeyEvent& event);
    void onFocusIn();
    void onFocusOut();
    void onEnter() { dispatch(text::Enter); }
    void onEdited() { dispatch(text::Change); }

    std::shared_ptr<TextView> _view;
    NativeText::Rules _rules;
    QString _textBefore; // the edit
    bool _hasFocus = false;
};

// A text of several lines. It scrolls when it is longer than its box.
class TextArea : public TextInput {
public:
    TextArea()
        : TextInput(true)
    {
    }
    QStringList styleClasses() const override { return { "TextArea", "TextInput" }; }
};

} // namespace runtime
