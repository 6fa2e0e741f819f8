#pragma once

#include "runtime/components/Component.h"
#include "runtime/components/TextView.h"

namespace runtime {

namespace text {
inline const EventType Change = "textChange"; // the user changed it; setting it from code sends nothing
inline const EventType Enter = "enter"; // typed in a field of one line
inline const EventType Commit = "textCommit"; // an edit that changed the text has ended
inline const EventType Select = "textSelect"; // the user moved the caret, or selected something else
} // namespace text

// What all texts to type share: the focus, what may come in, and the commit when an edit ends. Its skin
// offers the part "textDisplay", in which the text stands, and may show the states "normal", "focused" and
// "disabled".
class EditableText : public Component {
public:
    SkinPart<View> textDisplay{ *this, "textDisplay", Need::Required };

    QString text() const { return _view->native().text(); }
    void setPrompt(const QString& prompt) { _view->setPrompt(prompt); }
    void setMaxLength(int length); // 0: none
    // Asked before typing or a paste arrives, which it may refuse as a whole, and before each letter of a
    // word that was composed; deletions always pass.
    void setAccepts(std::function<bool(const QString& insertion)> accepts);
    void setEditable(bool editable);
    void setEnterEnds(bool ends); // in a text of several lines, where Shift and Enter then start a new one
    void selectAll();
    void setKeepsSelection(bool keeps) { _view->setKeepsSelection(keeps); } // when an edit ends

    void setTextSize(double pixels);
    void setFont(const QFont& font) { _view->setFont(font); } // bold and italic, too
    void setTextColor(QColor color) { _view->setColor(color); }
    void setAlign(Qt::Alignment align) { _view->setAlign(align); }
    void setPadding(QMarginsF padding); // around the text, inside the part

    void takeFocus();

protected:
    EditableText(std::shared_ptr<TextView> view, bool hasLines);
    NativeText& native() const { return _view->native(); }
    virtual QString content() const { return text(); } // what an edit may change
    virtual void edited() { dispatch(text::Change); } // by the user
    void textSet(); // from code
    void setMasked(bool masked);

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

    std::shared_ptr<TextView> _view;
    NativeText::Rules _rules;
    QString _contentBefore; // the edit
    bool _hasFocus = false;
};

} // namespace runtime
