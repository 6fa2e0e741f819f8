/*
 * Shows a RichText through a QTextDocument whose lines a FlowLayout makes. _text keeps what was
 * given, while the document holds the shown copy, which may be cut short. Setters that change the
 * form refill the document or forget its width, and breakFor makes the lines when the label is
 * measured or laid out. Drawing, links and boxes use the lines as they were last made, moved by
 * textCorner.
 */
#include "runtime/text/RichLabel.h"

#include "runtime/text/RichDocument.h"

#include <QPainter>
#include <QTextBlock>
#include <QTextCursor>

#include <cmath>

namespace runtime {
namespace {

// Pieces that touch are one range, whatever their styles: Qt gives its look to only some of several.
std::vector<QTextCursor> rangesOf(const QString& link, QTextDocument& document)
{
    std::vector<QTextCursor> ranges;
    for (auto block = document.begin(); block.isValid(); block = block.next()) {
        for (auto part = block.begin(); !part.atEnd(); ++part) {
            const auto fragment = part.fragment();
            if (fragment.charFormat().anchorHref() != link)
                continue;
            // A new range starts only where the last one doesn't end: pieces of 2 letters at 3 and
            // 4 letters at 5 give one range from 3 to 9. The end of a paragraph takes a position
            // too, so a link that goes on in the next one gets another range.
            if (ranges.empty() || ranges.back().position() != fragment.position()) {
                ranges.emplace_back(&document);
                ranges.back().setPosition(fragment.position());
            }
            ranges.back().setPosition(fragment.position() + fragment.length(), QTextCursor::KeepAnchor);
        }
    }
    return ranges;
}

} // namespace

RichLabel::RichLabel(RichText text, double size, QColor color)
    : _text(std::move(text))
    , _color(color)
    , _flow(new FlowLayout(&_document))
{
    _document.setUndoRedoEnabled(false);
    _document.setDocumentMargin(0);
    // The document owns the layout from here on; _flow only points to it.
    _document.setDocumentLayout(_flow);
    _document.setDefaultFont(theme::font(size));
    setAlign(_align);
    fillDocument();
    listen(pointer::Click, this, &RichLabel::onClick);
}

void RichLabel::setText(RichText text)
{
    if (text == _text)
        return;
    _text = std::move(text);
    _linkLooks.clear();
    fillDocument();
    formChanged();
}

void RichLabel::setFont(const QFont& font)
{
    if (font == _document.defaultFont())
        return;
    _document.setDefaultFont(font);
    fillDocument();
    formChanged();
}

void RichLabel::setTextSize(double pixels)
{
    auto font = _document.defaultFont();
    font.setPixelSize(int(std::lround(pixels)));
    setFont(font);
}

void RichLabel::setColor(QColor color)
{
    // draw gives the colour to the painter, so the lines can stay.
    if (std::exchange(_color, color) != color)
        redraw();
}

void RichLabel::setAlign(Qt::Alignment align)
{
    _align = align;
    QTextOption option(align & Qt::AlignHorizontal_Mask);
    option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    _document.setDefaultTextOption(option);
    _width = Unset;
    formChanged();
}

void RichLabel::setLineHeight(double pixels)
{
    _flow->setLineHeight(pixels);
    fillDocument();
    formChanged();
}

void RichLabel::setMaxLines(int lines)
{
    if (std::exchange(_maxLines, lines) == lines)
        return;
    fillDocument();
    formChanged();
}

// ---- Lines

void RichLabel::fillDocument()
{
    document::fill(_document, _text);
    _isCut = false;
    _width = Unset;
    _natural = {};
}

void RichLabel::breakFor(double width)
{
    if (width == _width)
        return;
    // cutLines has deleted text that may fit at the new width, so all of it must be back before
    // lines are counted.
    if (_isCut)
        document::fill(_document, _text);
    _isCut = false;
    _width = width;
    if (width != _document.textWidth())
        _document.setTextWidth(width); // breaks every line anew
    if (_maxLines > 0 && _flow->lineCount() > _maxLines)
        cutLines();
}

void RichLabel::cutLines()
{
    _isCut = true;
    auto block = _document.begin();
    int before = 0; // lines
    for (; before + block.layout()->lineCount() < _maxLines; block = block.next())
        before += block.layout()->lineCount();
    const auto last = block.layout()->lineAt(_maxLines - before - 1);

    QTextCursor cursor(&_document);
    // The paragraph's length counts its end mark, which has to stay behind the "…".
    cursor.setPosition(std::min(
        block.position() + last.textStart() + last.textLength(), block.position() + block.length() - 1));
    cursor.movePosition(QTextCursor::End, QTextCursor::KeepAnchor);
    cursor.removeSelectedText();
    cursor.insertText(QString(QChar(0x2026)));
    auto mayShorten = [&] {
        return cursor.position() > 1;
    };
    auto isAfterBlank = [&] {
        return _document.characterAt(cursor.position() - 2).isSpace();
    };
    // The "…" can itself need another line, so signs before it go one by one until the lines fit
    // and no blank precedes it. In "ab…" the cursor is at 3 and the "b" at 3 - 2 = 1.
    while (mayShorten() && (_flow->lineCount() > _maxLines || isAfterBlank())) {
        cursor.movePosition(QTextCursor::Left);
        cursor.deletePreviousChar();
        cursor.movePosition(QTextCursor::End);
    }
}

QSizeF RichLabel::naturalSize()
{
    if (_natural.isEmpty()) {
        breakFor(-1);
        // Slanted letters need a little more than their line says.
        _natural = { std::ceil(_flow->naturalWidth()) + 1, std::ceil(textHeight()) };
    }
    return _natural;
}

double RichLabel::heightFor(double width)
{
    breakFor(width);
    return std::ceil(textHeight());
}

void RichLabel::layOut(QSizeF size)
{
    ReadingText::layOut(size);
    // Measuring leaves the lines as the last width asked for made them, so they are made again for
    // the real one.
    breakFor(size.width());
}

QPointF RichLabel::textCorner() const
{
    // The document places its lines sideways itself, so only the height counts. A text 31 high in
    // a label of 50 would start at 9.5, which is rounded to 10.
    if (_align & Qt::AlignVCenter)
        return { 0, std::round((height() - textHeight()) / 2) };
    return { 0, _align & Qt::AlignBottom ? height() - textHeight() : 0 };
}

// ---- Links and boxes

void RichLabel::setLinkLook(const QString& link, const TextStyle& look)
{
    if (look == TextStyle())
        _linkLooks.erase(link);
    else
        _linkLooks[link] = look;
    redraw();
}

QRectF RichLabel::linkBox(const QString& link) const
{
    QRectF box;
    // rangesOf wants a document it may change, and _document is const here, so the layout hands it
    // out.
    for (const auto& range : rangesOf(link, *_flow->document()))
        box |= _flow->rangeBox(range.selectionStart(), range.selectionEnd());
    return box.isEmpty() ? box : box.translated(textCorner());
}

QRectF RichLabel::textBox() const
{
    return _flow->rangeBox(0, _document.characterCount()).translated(textCorner());
}

QString RichLabel::linkAt(QPointF point) const
{
    // draw moves the text by this corner, so the point is moved back by it.
    return _flow->anchorAt(point - textCorner());
}

bool RichLabel::hits(QPointF point) const
{
    return hasListener(text::Link) && !linkAt(point).isEmpty();
}

void RichLabel::onClick(PointerEvent& event)
{
    if (const auto link = linkAt(event.pointIn(*this)); !link.isEmpty())
        dispatch(text::Link, link);
}

std::vector<FlowLayout::PlacedBox> RichLabel::inlineBoxes() const
{
    auto boxes = _flow->inlineBoxes();
    for (auto& box : boxes)
        box.place.translate(textCorner());
    return boxes;
}

void RichLabel::resizeBox(const QString& id, QSizeF size)
{
    // A copy, because setText compares with _text: an unknown id or the same size then changes
    // nothing.
    auto text = _text;
    for (auto& paragraph : text.paragraphs) {
        for (auto& span : paragraph.spans) {
            if (span.box && span.box->id == id)
                span.box->size = size;
        }
    }
    setText(std::move(text));
}

void RichLabel::draw(QPainter& painter)
{
    QAbstractTextDocumentLayout::PaintContext context;
    context.palette.setColor(QPalette::Text, _color);
    for (const auto& [link, look] : _linkLooks) {
        // Looks are laid over the text as selections while painting, and the document itself stays
        // as it was filled.
        for (const auto& range : rangesOf(link, _document))
            context.selections.push_back({ range, document::formatOf(look) });
    }
    painter.save();
    painter.translate(textCorner());
    _flow->draw(&painter, context);
    painter.restore();
}

} // namespace runtime
