/*
 * Edits the text of one field, with or without a mask. Typed keys, pasted text and committed
 * compositions end in insert(), which applies the rules and changes the document. Under a mask the
 * document then reports the change to track(), which repeats it on _secret; for that, both must
 * keep the same length, position for position. sceneEvent() wraps the handling of an event and
 * compares document and caret before and after, to tell the user's edits from those of the
 * program.
 */
#include "runtime/components/NativeText.h"

#include "runtime/events/Guard.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QScopedValueRollback>
#include <QStyleOptionGraphicsItem>
#include <QTextBoundaryFinder>
#include <QTextCursor>
#include <QTextDocument>

namespace runtime {
namespace {

constexpr QChar Bullet(0x2022);

// Ctrl or Alt alone makes a command, but both together count as typing, because that is how AltGr
// can arrive.
bool isTyping(const QKeyEvent& event)
{
    const auto text = event.text();
    const bool isCommand
        = event.modifiers().testFlag(Qt::ControlModifier) != event.modifiers().testFlag(Qt::AltModifier);
    return !text.isEmpty() && !isCommand && (text[0].isPrint() || text[0] == '\t' || text[0].isSurrogate());
}

} // namespace

NativeText::NativeText(QGraphicsItem* parent)
    : QGraphicsTextItem(parent)
{
    setTextInteractionFlags(Qt::TextEditorInteraction);
    document()->setDocumentMargin(Margin);
    connect(document(), &QTextDocument::contentsChange, this, &NativeText::track);
}

void NativeText::setRules(Rules rules)
{
    // Read while the old rules hold, since text() looks in _secret or in the document depending on
    // the mask.
    const auto before = text();
    const bool isMaskChanged = rules.isMasked != _rules.isMasked;
    _rules = std::move(rules);
    if (!isMaskChanged)
        return;
    // Undo would put back bullets without the characters they stood for, and _secret would no
    // longer match the document.
    document()->setUndoRedoEnabled(!_rules.isMasked);
    setInputMethodHints(_rules.isMasked
            ? Qt::ImhHiddenText | Qt::ImhSensitiveData | Qt::ImhNoPredictiveText | Qt::ImhNoAutoUppercase
            : Qt::ImhNone);
    _secret.clear();
    setText(before);
}

QString NativeText::text() const
{
    auto text = _rules.isMasked ? _secret : document()->toRawText(); // plain text has no no-break blanks
    text.replace(QChar::ParagraphSeparator, '\n').replace(QChar::LineSeparator, '\n');
    // Added at the caret, so that a reader gets the text as the user sees it during a composition.
    return text.insert(textCursor().position(), _preedit); // which the document leaves out
}

QString NativeText::shown(const QString& text) const
{
    return _rules.isMasked ? QString(text.size(), Bullet) : text;
}

void NativeText::setText(const QString& text)
{
    // During a composition even an equal text goes on, so that the composition is ended.
    if (text == this->text() && _preedit.isEmpty())
        return;
    // Keeps track() from changing _secret and endComposition() from sending edited(). What the
    // composition commits here is overwritten below.
    const QScopedValueRollback setting(_isSetting, true);
    endComposition();
    _secret = _rules.isMasked ? text : QString();
    setPlainText(shown(text)); // plain: a text is never read as markup
    auto cursor = textCursor();
    cursor.movePosition(QTextCursor::End);
    setTextCursor(cursor);
}

// Positions fit _secret directly, as shown() makes one bullet for each QChar.
void NativeText::track(int position, int removed, int added)
{
    if (_isSetting || !_rules.isMasked)
        return;
    if (_arriving.isEmpty()) {
        // A deletion; what else the document counts as new is its form, or its last, invisible character.
        _secret.remove(position, removed - added);
        // With 6 removed and 1 added, five characters go; with 3 and 3, none.
        return;
    }
    _secret.remove(position, removed);
    _secret.insert(position, _arriving);
}

void NativeText::insert(QString text)
{
    text.replace("\r\n", "\n").replace('\r', '\n').replace(QChar(QChar::ParagraphSeparator), '\n');
    if (!_rules.hasLines)
        text.replace('\n', ' ');

    auto cursor = textCursor();
    if (_rules.maxLength > 0) {
        // What is selected will be replaced, so it doesn't count. With maxLength 10, 8 characters
        // and 3 of them selected, 5 are kept and 5 more fit.
        const auto kept = this->text().size() - cursor.selectedText().size();
        text.truncate(std::max(0, _rules.maxLength - int(kept)));
    }
    bool isAccepted = !text.isEmpty();
    // Asked last, about the insertion as it would go in: line ends replaced and cut to length.
    if (isAccepted && _rules.accepts)
        guarded("text field's question", [&] { isAccepted = _rules.accepts(text); });
    if (!isAccepted)
        return;
    // Must be set before insertText(), during which track() reads it, and cleared right after, or
    // the next deletion would be taken for an insertion.
    _arriving = text;
    cursor.insertText(shown(text));
    _arriving.clear();
    // textCursor() gave a copy; the item's own caret moves only when it is handed back.
    setTextCursor(cursor);
}

// Sends the item a commit of its own preedit, so that the composed text passes insert() and its
// rules like any other.
void NativeText::endComposition()
{
    if (_preedit.isEmpty())
        return;
    const auto revision = document()->revision();
    QInputMethodEvent event;
    event.setCommitString(_preedit);
    inputMethodEvent(&event);
    // Inside sceneEvent() the edit is reported there, and sending it here too would report it
    // twice.
    if (!_isBusy && !_isSetting && document()->revision() != revision)
        Q_EMIT edited();
}

void NativeText::paint(QPainter* painter, const QStyleOptionGraphicsItem* option, QWidget* widget)
{
    auto plain = *option;
    plain.state &= ~(QStyle::State_HasFocus | QStyle::State_Selected); // no dashed frame
    QGraphicsTextItem::paint(painter, &plain, widget);
}

bool NativeText::sceneEvent(QEvent* event)
{
    // Still set while the signals below are sent, so their listeners can see by isBusy() that the
    // item must outlive the call.
    const QScopedValueRollback busy(_isBusy, true);
    const auto revision = document()->revision(), caret = textCursor().position(),
               anchor = textCursor().anchor();
    if (event->type() == QEvent::FocusOut)
        endComposition(); // also when another window comes to the front
    const bool isHandled = QGraphicsTextItem::sceneEvent(event);
    if (textCursor().position() != caret || textCursor().anchor() != anchor)
        Q_EMIT caretMoved();
    // Compared over the whole event, so a commit of several letters is reported once.
    if (document()->revision() != revision)
        Q_EMIT edited();
    return isHandled;
}

bool NativeText::handleClipboard(const QKeyEvent& event)
{
    if (event.matches(QKeySequence::Paste)) {
        insert(QGuiApplication::clipboard()->text());
        return true;
    }
    // Claims copy and cut under a mask without doing anything, which keeps them from Qt's own
    // handling.
    return _rules.isMasked && (event.matches(QKeySequence::Copy) || event.matches(QKeySequence::Cut));
}

void NativeText::keyPressEvent(QKeyEvent* event)
{
    event->accept();
    // Without editing, the keys go to Qt alone and never reach insert().
    if (!textInteractionFlags().testFlag(Qt::TextEditable))
        QGraphicsTextItem::keyPressEvent(event);
    else if (isEnter(event->key())) {
        const bool isShifted = event->modifiers().testFlag(Qt::ShiftModifier);
        if (_rules.hasLines && (isShifted || !_rules.enterEnds))
            insert("\n");
        else
            Q_EMIT enterPressed();
    } else if (isTyping(*event)) {
        insert(event->text());
    } else if (!handleClipboard(*event)) {
        QGraphicsTextItem::keyPressEvent(event);
    }
}

void NativeText::inputMethodEvent(QInputMethodEvent* event)
{
    const auto commit = event->commitString();
    _preedit = event->preeditString();

    // The composition is only shown; what it ends in takes the same road as typing.
    QInputMethodEvent shownEvent(shown(_preedit), event->attributes());
    // The commit is emptied but its replacement range stays: Qt removes the old characters here,
    // and the loop below inserts the new ones.
    shownEvent.setCommitString({}, event->replacementStart(), event->replacementLength());
    QGraphicsTextItem::inputMethodEvent(&shownEvent);
    // Letter by letter: who types one too many loses that one, not the word.
    QTextBoundaryFinder letters(QTextBoundaryFinder::Grapheme, commit);
    // A letter with a combining accent goes in as one piece. The boundary is -1 after the last
    // letter, and at once for an empty commit, which ends the loop.
    for (qsizetype from = 0, to = letters.toNextBoundary(); to > 0; to = letters.toNextBoundary()) {
        insert(commit.mid(from, to - from));
        from = to;
    }
    event->accept();
}

} // namespace runtime
