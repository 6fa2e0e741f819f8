/*
 * Combines styles field by field, and turns plain texts into rich ones and back. In a style an
 * unset field means that nothing was said, so merge passes over it in the other style, and
 * keepCommon makes it out of fields that differ.
 */
#include "runtime/text/RichText.h"

#include <QStringList>

namespace runtime {
namespace {

// The one list of fields for merge and keepCommon: a field missing here would be ignored by both,
// though == compares it.
template <class Do>
void forEachField(TextStyle& style, const TextStyle& other, Do apply)
{
    apply(style.isBold, other.isBold);
    apply(style.isItalic, other.isItalic);
    apply(style.isUnderlined, other.isUnderlined);
    apply(style.size, other.size);
    apply(style.color, other.color);
    apply(style.family, other.family);
    apply(style.shift, other.shift);
    apply(style.link, other.link);
    apply(style.linkTarget, other.linkTarget);
}

// Where there are small signs for all of it: "er" stays as it is.
QString inSmallSigns(const QString& text, TextStyle::Shift shift)
{
    // Both rows have the same order: "2" is at place 2 and becomes "²" or "₂".
    const QString signs = "0123456789+-=()nx";
    const QString small = shift == TextStyle::Shift::Superscript ? "⁰¹²³⁴⁵⁶⁷⁸⁹⁺⁻⁼⁽⁾ⁿˣ" : "₀₁₂₃₄₅₆₇₈₉₊₋₌₍₎ₙₓ";
    QString result;
    for (const auto sign : text) {
        const auto place = signs.indexOf(sign);
        if (place < 0)
            return text;
        result += small[place];
    }
    return result;
}

constexpr auto dropDifferent = [](auto& field, const auto& other) {
    // An unset field differs from a set one too, so only what both set alike stays set.
    if (field != other)
        field.reset();
};

} // namespace

void TextStyle::merge(const TextStyle& other)
{
    forEachField(*this, other, [](auto& field, const auto& given) {
        if (given)
            field = given;
    });
}

void TextStyle::keepCommon(const TextStyle& other)
{
    forEachField(*this, other, dropDifferent);
}

void ParagraphStyle::keepCommon(const ParagraphStyle& other)
{
    dropDifferent(align, other.align);
    dropDifferent(hasBullet, other.hasBullet);
}

RichText RichText::plain(const QString& text)
{
    RichText rich;
    // An empty text still gives one paragraph, and "a\n" gives two, the second of them empty;
    // text() joins them to the same text again.
    for (const auto& line : text.split('\n'))
        rich.paragraphs.push_back({ { { line } } });
    return rich;
}

QString RichText::text() const
{
    QStringList lines;
    for (const auto& paragraph : paragraphs) {
        QString line;
        for (const auto& span : paragraph.spans)
            line += span.text;
        lines << line;
    }
    return lines.join('\n');
}

QString RichText::textWithSmallSigns() const
{
    auto plain = *this;
    for (auto& paragraph : plain.paragraphs) {
        for (auto& [text, style, box] : paragraph.spans) {
            if (const auto shift = style.shift.value_or(TextStyle::Shift::None);
                shift != TextStyle::Shift::None)
                text = inSmallSigns(text, shift);
        }
    }
    return plain.text();
}

} // namespace runtime
