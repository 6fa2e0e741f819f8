/*
 * Edits a RichText in place: the native document holds the text, document::fill and document::read
 * convert it, and a FlowLayout makes its lines. Styles are read and set through cursors made from
 * ranges. Key presses come to onKey, which may end a list or leave a link. Edits, boxes and a new
 * line limit lead to fitLines, which deletes what goes beyond.
 */
#include "runtime/text/RichTextField.h"

#include "runtime/text/RichDocument.h"

#include <QTextBlock>
#include <QTextCursor>

namespace runtime {

// Gives the native document its FlowLayout. flow() casts without a check, so the document must
// keep the layout set in the constructor.
class RichTextView : public TextView {
public:
    RichTextView() { native().document()->setDocumentLayout(new FlowLayout(native().document())); }
    FlowLayout* flow() const { return static_cast<FlowLayout*>(native().document()->documentLayout()); }
    void setAreas(std::vector<QRectF> areas) { _areas = std::move(areas); }
    bool hits(QPointF point) const override
    {
        const auto holds = [&](const QRectF& area) {
            return area.contains(point);
        };
        return _areas.empty() ? TextView::hits(point) : std::ranges::any_of(_areas, holds);
    }

protected:
    QSizeF textSize() const override
    {
        if (flow()->hasBoxes())
            return size(); // nothing to scroll
        return { flow()->naturalWidth(), flow()->documentSize().height() - 2 * NativeText::Margin };
    }
    double spaceAbove() const override { return 0; }

private:
    std::vector<QRectF> _areas; // to press on, if not all of it
};

RichTextField::RichTextField()
    : RichTextField(std::make_shared<RichTextView>())
{
}

RichTextField::RichTextField(const std::shared_ptr<RichTextView>& view)
    : EditableText(view, true)
    , _view(view.get())
    , _flow(view->flow())
{
    listen(key::Down, this, &RichTextField::onKey);
}

RichText RichTextField::richText() const
{
    return document::read(*native().document());
}

void RichTextField::setRichText(const RichText& text)
{
    // The native text's signals are held back until the method ends, so that setting a text
    // doesn't pass for typing. The caret goes to the end because fitLines deletes before it and so
    // shortens the text from its end.
    const QSignalBlocker silence(native());
    native().endComposition();
    document::fill(*native().document(), text);
    native().document()->clearUndoRedoStacks();
    auto cursor = native().textCursor();
    cursor.movePosition(QTextCursor::End);
    native().setTextCursor(cursor);
    fitLines();
    textSet();
}

// ---- The selection and its style

QTextCursor RichTextField::cursorFor(Range range) const
{
    // characterCount includes the end of the last paragraph, which a cursor can't go past: "abc"
    // counts 4, so { 2, 9 } becomes 2 to 3, and an empty document leaves only 0.
    const auto end = native().document()->characterCount() - 1;
    QTextCursor cursor(native().document());
    cursor.setPosition(std::clamp(range.from, 0, end));
    cursor.setPosition(std::clamp(range.to, 0, end), QTextCursor::KeepAnchor);
    return cursor;
}

RichTextField::Range RichTextField::selection() const
{
    const auto cursor = native().textCursor();
    return { cursor.selectionStart(), cursor.selectionEnd() };
}

void RichTextField::select(Range range)
{
    native().setTextCursor(cursorFor(range));
}

void RichTextField::insert(const QString& text)
{
    native().insert(text);
    fitLines();
}

TextStyle RichTextField::styleOf(Range range) const
{
    const auto font = native().font();
    // Each field is set, so that keepCommon compares what is seen: a letter that says nothing
    // about bold equals one that says what the font does. A field unset in the result then means
    // that letters differ.
    const TextStyle plain{ .isBold = font.bold(),
        .isItalic = font.italic(),
        .isUnderlined = false,
        .size = font.pixelSize(),
        .color = native().defaultTextColor(),
        .family = font.family(),
        .shift = TextStyle::Shift::None,
        .link = QString(),
        .linkTarget = QString() };
    std::optional<TextStyle> common;
    auto add = [&](const QTextCharFormat& format) {
        auto style = plain;
        style.merge(document::styleOf(format));
        if (common)
            common->keepCommon(style);
        else
            common = style;
    };

    if (range == selection() && range.isEmpty())
        add(native().textCursor().charFormat());
    for (auto block = native().document()->findBlock(range.from);
         block.isValid() && block.position() < range.to && !range.isEmpty(); block = block.next()) {
        for (auto part = block.begin(); !part.atEnd(); ++part) {
            const auto fragment = part.fragment();
            // The end is not part of a range: for { 3, 5 } a fragment of 3 letters at 0 doesn't
            // count, as it ends at 3.
            if (fragment.position() < range.to && fragment.position() + fragment.length() > range.from)
                add(fragment.charFormat());
        }
    }
    if (!common) // a caret elsewhere, or nothing but the end of a paragraph
        add(cursorFor(range).charFormat());
    return *common;
}

void RichTextField::setStyle(Range range, const TextStyle& style)
{
    if (range.isEmpty()) {
        // textCursor gives a copy, so the style for the next letter counts only once the copy is
        // set back.
        auto cursor = native().textCursor();
        cursor.mergeCharFormat(document::formatOf(style));
        native().setTextCursor(cursor);
    } else {
        cursorFor(range).mergeCharFormat(document::formatOf(style));
    }
}

ParagraphStyle RichTextField::paragraphStyleOf(Range range) const
{
    const auto align = native().document()->defaultTextOption().alignment() & Qt::AlignHorizontal_Mask;
    std::optional<ParagraphStyle> common;
    // The first paragraph counts even for a caret, a later one only if it starts before the end:
    // with "ab" and "cd", { 0, 3 } means the first alone.
    for (auto block = native().document()->findBlock(range.from);
         block.isValid() && (!common || block.position() < range.to); block = block.next()) {
        const auto own = document::styleOf(block.blockFormat());
        const ParagraphStyle style{ own.align.value_or(Qt::AlignmentFlag(int(align))),
            own.hasBullet.value_or(false) };
        if (common)
            common->keepCommon(style);
        else
            common = style;
    }
    return common.value_or(ParagraphStyle());
}

void RichTextField::setParagraphStyle(Range range, const ParagraphStyle& style)
{
    // A paragraph of which only the beginning is touched holds nothing of the selection.
    if (!range.isEmpty())
        --range.to;
    cursorFor(range).mergeBlockFormat(document::formatOf(style));
}

RichTextField::Range RichTextField::linkAround(int position) const
{
    auto linkAt = [&](int at) {
        const auto isInside = at >= 0 && at < native().document()->characterCount() - 1;
        return isInside ? styleOf({ at, at + 1 }).link.value_or(QString()) : QString();
    };
    // linkAt gives an empty text outside the document, which ends both loops. With a link on
    // letters 4 to 6, position 5 grows to { 4, 7 }.
    const auto link = linkAt(position);
    Range run{ position, position };
    while (!link.isEmpty() && linkAt(run.from - 1) == link)
        --run.from;
    while (!link.isEmpty() && linkAt(run.to) == link)
        ++run.to;
    return run;
}

// ---- Typing

void RichTextField::onKey(KeyEvent& event)
{
    if (!endsList(event)) {
        leaveLink();
        return;
    }
    // The key does nothing else now, so edited() has to be called for the lost bullet.
    event.preventDefault();
    setParagraphStyle(selection(), { .hasBullet = false });
    edited();
}

// A deletion at the start of a paragraph takes its bullet away first, and so does Enter in an empty one.
bool RichTextField::endsList(const KeyEvent& event) const
{
    const auto cursor = native().textCursor();
    // A length of 1 is the paragraph's end alone.
    return (event.key == Qt::Key_Backspace || (isEnter(event.key) && cursor.block().length() == 1))
        && !cursor.hasSelection() && cursor.atBlockStart()
        && paragraphStyleOf(selection()).hasBullet.value_or(false);
}

// What is typed at the end of a link doesn't belong to it, nor look like it.
void RichTextField::leaveLink()
{
    const auto caret = selection();
    const auto link = styleOf(caret).link.value_or(QString());
    // The next letter would belong to the link, but the one after the caret doesn't, so the link
    // ends here: with a link on letters 4 to 6, at 7. The link is set to an empty text because an
    // unset field would leave it on.
    if (caret.isEmpty() && !link.isEmpty() && linkAround(caret.from).isEmpty())
        setStyle(caret,
            { .isUnderlined = false,
                .color = native().defaultTextColor(),
                .link = QString(),
                .linkTarget = QString() });
}

void RichTextField::edited()
{
    // Comes first, so that the base class hears of the text as it stays.
    fitLines();
    EditableText::edited();
}

// ---- Lines and boxes

void RichTextField::setBoxes(std::vector<QRectF> boxes)
{
    _view->setAreas(boxes);
    _flow->setBoxes(std::move(boxes));
    fitLines();
}

void RichTextField::setMaxLines(int lines)
{
    _maxLines = lines;
    fitLines();
}

void RichTextField::fitLines()
{
    if (native().isComposing())
        return; // only what stands before the new word could be deleted
    // The cursor is a copy, but its deletions change the document, so the lines are counted anew
    // each time. At the start of the text it stops, even if what follows the caret still has too
    // many lines.
    auto cursor = native().textCursor();
    while (_maxLines > 0 && _flow->lineCount() > _maxLines && !cursor.atStart())
        cursor.deletePreviousChar();
}

std::vector<FlowLayout::PlacedBox> RichTextField::inlineBoxes() const
{
    auto boxes = _flow->inlineBoxes();
    for (auto& box : boxes)
        box.place.translate(native().pos());
    return boxes;
}

} // namespace runtime
