#pragma once

#include <QGraphicsTextItem>
#include <QTextDocument>

#include <functional>

namespace runtime {

inline bool isEnter(int key)
{
    return key == Qt::Key_Return || key == Qt::Key_Enter;
}

// The one native text item that serves every field. Typing, paste and composition all go through
// insert(), which asks `accepts`; deletions always pass. With a mask the document holds only bullets and
// the text itself stays out of it, and out of the clipboard.
class NativeText : public QGraphicsTextItem {
    Q_OBJECT

public:
    explicit NativeText(QGraphicsItem* parent);

    // Around the text, or the item would cut off the accents of capitals.
    static constexpr double Margin = 4;

    struct Rules {
        bool hasLines = false; // Enter starts a new one
        bool enterEnds = false; // unless Shift is held: then it says that it was pressed
        bool isMasked = false;
        int maxLength = 0; // 0: none
        std::function<bool(const QString& insertion)> accepts;
    };
    void setRules(Rules rules);

    QString text() const;
    void setText(const QString& text); // asks nobody and reports nothing
    bool isEmpty() const { return document()->isEmpty() && _preedit.isEmpty(); }

    void insert(QString text); // in place of the selection
    bool isComposing() const { return !_preedit.isEmpty(); }
    void endComposition(); // keeps what was composed

    // Whether an event of its own is under way: then it must not be deleted at once.
    bool isBusy() const { return _isBusy; }

Q_SIGNALS:
    void edited(); // by the user
    void enterPressed();
    void caretMoved(); // by the user; or what is selected changed

protected:
    bool sceneEvent(QEvent* event) override;
    void paint(QPainter* painter, const QStyleOptionGraphicsItem* option, QWidget* widget) override;
    void keyPressEvent(QKeyEvent* event) override;
    void inputMethodEvent(QInputMethodEvent* event) override;
    void contextMenuEvent(QGraphicsSceneContextMenuEvent*) override { }

private:
    QString shown(const QString& text) const; // as the document holds it
    bool handleClipboard(const QKeyEvent& event);
    void track(int position, int removed, int added);

    Rules _rules;
    QString _secret; // of a masked field
    QString _arriving; // what the insertion under way stands for
    QString _preedit;
    bool _isBusy = false;
    bool _isSetting = false;
};

} // namespace runtime
