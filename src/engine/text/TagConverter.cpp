/*
 * Turns a title with marks into one paragraph of styled spans. The pieces are walked in order with
 * a single running style: a mark changes that style, and a piece without a mark is stored with the
 * style as it stands, so different marks can overlap.
 */
#include "engine/text/TagConverter.h"

#include "books/TitleMarkup.h"

namespace engine {
namespace {

using books::TitlePiece;
using runtime::RichText;
using runtime::TextParagraph;
using runtime::TextStyle;
using Shift = TextStyle::Shift;

// An end mark gives nullopt and not false, so the label's own setting counts again after it.
template <class T>
std::optional<T> setOrNot(const TitlePiece& piece, T value)
{
    return piece.isEnd ? std::nullopt : std::optional(value);
}

void apply(const TitlePiece& piece, TextStyle& style)
{
    switch (piece.mark) {
    case TitlePiece::None:
        return;
    case TitlePiece::Italic:
        style.isItalic = setOrNot(piece, true);
        return;
    case TitlePiece::Bold:
        style.isBold = setOrNot(piece, true);
        return;
    case TitlePiece::Math:
        style.family = setOrNot<QString>(piece, "Math");
        return;
    case TitlePiece::Superscript:
        style.shift = setOrNot(piece, Shift::Superscript);
        return;
    case TitlePiece::Subscript:
        style.shift = setOrNot(piece, Shift::Subscript);
        return;
    }
}

} // namespace

std::optional<RichText> TagConverter::getTextFlowFromString(const QString& text)
{
    if (text.isNull())
        return std::nullopt;

    TextParagraph paragraph;
    TextStyle style; // what isn't marked is as the label says
    // The pieces "H", Subscript start, "2", Subscript end, "O" give three spans, of which "2"
    // alone has a shift.
    for (const auto& piece : books::titlePieces(text)) {
        if (piece.mark == TitlePiece::None)
            paragraph.spans.push_back({ piece.text, style });
        else
            apply(piece, style);
    }
    return RichText{ { std::move(paragraph) } };
}

} // namespace engine
