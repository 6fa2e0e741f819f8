#pragma once

#include "runtime/components/NativeText.h"
#include "runtime/components/PointerDrag.h"
#include "runtime/components/TextBlock.h"
#include "runtime/looks/Theme.h"
#include "runtime/views/InputEvents.h"
#include "runtime/views/View.h"

namespace runtime {

// Text that the user edits, without any frame: caret, selection, composition, and scrolling that keeps
// the caret in sight. TextInput and TextArea put it into their skins.
class TextView : public View {
public:
    TextView();
    ~TextView() override;

    NativeText& native() const { return *_native; }
    void setFont(const QFont& font);
    void setColor(QColor color);
    void setAlign(Qt::Alignment align);
    void setWrapped(bool wrapped); // lines are broken and stand at the top; else one line, centred

    void setKeepsSelection(bool keeps) { _keepsSelection = keeps; } // when an edit ends

    void setPrompt(const QString& prompt); // shown while there is no text

    void showStart();
    void beginEdit();
    void endEdit();
    void endComposition(); // keeps what was composed, also what the keyboard still holds
    void press(const PointerEvent& event); // on the text or on the frame around it
    void doubleClick(const PointerEvent& event);

    bool hits(QPointF point) const override { return box().contains(point); }

protected:
    QSizeF measure() override;
    void layOut(QSizeF size) override;
    void draw(QPainter& painter) override;
    void drawNative(QPainter& painter) override;
    virtual QSizeF textSize() const;
    virtual double spaceAbove() const; // of text that is wrapped

private:
    struct Deleter {
        void operator()(NativeText* native) const;
    };

    void onWheel(PointerEvent& event);
    bool isEditable() const { return _native->textInteractionFlags().testFlag(Qt::TextEditable); }
    bool isPanned() const; // by a finger, which else selects: it is only read, and longer than its box
    void pan(const PointerEvent& press);
    bool scrollTo(double top); // false: it stays where it is
    void send(QEvent::Type type, const PointerEvent& event);
    void formChanged();
    void arrange();
    void showCaret();
    QRectF caretBox() const; // from the corner of the text

    std::unique_ptr<NativeText, Deleter> _native;
    QString _prompt;
    TextBlock _promptBlock;
    Qt::Alignment _align = Qt::AlignLeft;
    QPointF _scroll;
    QPointF _pressPoint;
    PointerDrag _drag{ *this }; // selects, or scrolls what is only read
    bool _isWrapped = false;
    bool _keepsSelection = false;
};

} // namespace runtime
