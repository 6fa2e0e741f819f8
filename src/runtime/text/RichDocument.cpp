/*
 * Carries RichText into a QTextDocument and back. A style field that is set becomes format
 * properties in formatOf and is read back by styleOf; an unset one leaves its property out, so the
 * difference survives the trip. An inline box travels as one object replacement character whose
 * format holds its id and size.
 */
#include "runtime/text/RichDocument.h"

#include <QTextBlock>
#include <QTextCursor>
#include <QTextDocument>

namespace runtime::document {
namespace {

using Shift = TextStyle::Shift;

// Line breaks as the document wants them, without the characters that mean something to it.
QString asHeld(const QString& text)
{
    QString held;
    held.reserve(text.size());
    for (const auto sign : text) {
        // The object replacement character is kept for boxes, and a paragraph separator would
        // split the paragraph, as a line feed would in insertText. Control characters other than
        // the tab go too: "a\r\nb" is held as a, line separator, b.
        const bool isMarker = sign == QChar::ObjectReplacementCharacter || sign == QChar::ParagraphSeparator
            || (sign >= QChar(0xFDD0) && sign <= QChar(0xFDEF));
        if (sign == '\n')
            held += QChar(QChar::LineSeparator);
        else if (!isMarker && (sign == '\t' || sign >= ' '))
            held += sign;
    }
    return held;
}

QTextCharFormat boxFormat(const InlineBox& box, const TextStyle& style)
{
    auto format = formatOf(style);
    // spanOf tells a box from text by this type alone.
    format.setObjectType(QTextFormat::UserObject);
    format.setProperty(BoxId, box.id);
    format.setProperty(BoxSize, box.size);
    return format;
}

TextSpan spanOf(const QTextFragment& fragment)
{
    const auto format = fragment.charFormat();
    if (format.objectType() != QTextFormat::UserObject)
        return { fragment.text().replace(QChar(QChar::LineSeparator), '\n'), styleOf(format) };
    // The text stays empty, so the placeholder character does not get into RichText.
    return { {}, styleOf(format),
        InlineBox{ format.stringProperty(BoxId), format.property(BoxSize).toSizeF() } };
}

} // namespace

QTextCharFormat formatOf(const TextStyle& style)
{
    QTextCharFormat format;
    // False differs from unset: it sets the normal weight, where unset says nothing about the
    // weight.
    if (style.isBold)
        format.setFontWeight(*style.isBold ? QFont::Bold : QFont::Normal);
    if (style.isItalic)
        format.setFontItalic(*style.isItalic);
    if (style.isUnderlined)
        format.setFontUnderline(*style.isUnderlined);
    // Set as a property because the size is in pixels; setFontPointSize takes points.
    if (style.size)
        format.setProperty(QTextFormat::FontPixelSize, *style.size);
    if (style.color)
        format.setForeground(*style.color);
    if (style.family)
        format.setFontFamilies({ *style.family });
    if (style.shift)
        format.setVerticalAlignment(*style.shift == Shift::Superscript ? QTextCharFormat::AlignSuperScript
                : *style.shift == Shift::Subscript                     ? QTextCharFormat::AlignSubScript
                                                                       : QTextCharFormat::AlignNormal);
    // An empty link says "no link": the anchor is off, but the address is still set, so styleOf
    // gives back an empty link and not an unset one.
    if (style.link) {
        format.setAnchor(!style.link->isEmpty());
        format.setAnchorHref(*style.link);
    }
    if (style.linkTarget)
        format.setProperty(LinkTarget, *style.linkTarget);
    return format;
}

TextStyle styleOf(const QTextCharFormat& format)
{
    TextStyle style;
    // The getters answer with a default where a property is missing, hence the checks. DemiBold
    // counts as bold, Medium does not.
    if (format.hasProperty(QTextFormat::FontWeight))
        style.isBold = format.fontWeight() > QFont::Medium;
    if (format.hasProperty(QTextFormat::FontItalic))
        style.isItalic = format.fontItalic();
    if (format.hasProperty(QTextFormat::TextUnderlineStyle))
        style.isUnderlined = format.fontUnderline();
    if (format.hasProperty(QTextFormat::FontPixelSize))
        style.size = format.intProperty(QTextFormat::FontPixelSize);
    if (format.hasProperty(QTextFormat::ForegroundBrush))
        style.color = format.foreground().color();
    // A style holds one family, so the others in the list are left out.
    if (const auto families = format.fontFamilies().toStringList(); !families.isEmpty())
        style.family = families.first();
    if (format.hasProperty(QTextFormat::TextVerticalAlignment))
        style.shift = format.verticalAlignment() == QTextCharFormat::AlignSuperScript ? Shift::Superscript
            : format.verticalAlignment() == QTextCharFormat::AlignSubScript           ? Shift::Subscript
                                                                                      : Shift::None;
    if (format.hasProperty(QTextFormat::AnchorHref))
        style.link = format.anchorHref();
    if (format.hasProperty(LinkTarget))
        style.linkTarget = format.stringProperty(LinkTarget);
    return style;
}

QTextBlockFormat formatOf(const ParagraphStyle& style)
{
    QTextBlockFormat format;
    if (style.align)
        format.setAlignment(*style.align);
    if (style.hasBullet)
        format.setProperty(HasBullet, *style.hasBullet);
    return format;
}

ParagraphStyle styleOf(const QTextBlockFormat& format)
{
    ParagraphStyle style;
    if (format.hasProperty(QTextFormat::BlockAlignment))
        style.align = Qt::AlignmentFlag(int(format.alignment() & Qt::AlignHorizontal_Mask));
    if (format.hasProperty(HasBullet))
        style.hasBullet = format.boolProperty(HasBullet);
    return style;
}

void fill(QTextDocument& document, const RichText& text)
{
    QTextCursor cursor(&document);
    // Makes the whole exchange one step for undo and one change for the layout.
    cursor.beginEditBlock();
    cursor.select(QTextCursor::Document);
    cursor.removeSelectedText();
    bool isFirst = true;
    for (const auto& paragraph : text.paragraphs) {
        // Typing in an empty paragraph goes on in the style of its span.
        const auto typed
            = paragraph.spans.empty() ? QTextCharFormat() : formatOf(paragraph.spans.front().style);
        // A document keeps one block even when emptied, so the first paragraph takes that one
        // over; inserting a block for it would leave an empty paragraph on top.
        if (std::exchange(isFirst, false)) {
            cursor.setBlockFormat(formatOf(paragraph.style));
            cursor.setBlockCharFormat(typed);
        } else {
            cursor.insertBlock(formatOf(paragraph.style), typed);
        }
        for (const auto& span : paragraph.spans) {
            // The placeholder goes in directly, since asHeld would remove it. An empty span
            // inserts nothing; if it is the first, its style lives on in the block's character
            // format.
            if (span.box)
                cursor.insertText(
                    QString(QChar::ObjectReplacementCharacter), boxFormat(*span.box, span.style));
            else if (!span.text.isEmpty())
                cursor.insertText(asHeld(span.text), formatOf(span.style));
        }
    }
    cursor.endEditBlock();
}

RichText read(const QTextDocument& document)
{
    RichText text;
    for (auto block = document.begin(); block.isValid(); block = block.next()) {
        TextParagraph paragraph{ {}, styleOf(block.blockFormat()) };
        // Neighbouring spans of the same format can come back as one: "a" and "b", both bold, as
        // "ab".
        for (auto fragment = block.begin(); !fragment.atEnd(); ++fragment)
            paragraph.spans.push_back(spanOf(fragment.fragment()));
        // A block without text has no fragments, so the character format that fill gave it
        // supplies the style of one empty span.
        if (paragraph.spans.empty())
            paragraph.spans.push_back({ {}, styleOf(block.charFormat()) });
        text.paragraphs.push_back(std::move(paragraph));
    }
    return text;
}

} // namespace runtime::document
