#include "engine/exercises/activity/ItemText.h"

#include "runtime/looks/Theme.h"
#include "runtime/views/Layout.h"

#include <QFontMetricsF>

#include <algorithm>
#include <cmath>

namespace engine {

using runtime::isSet;

QFont fontOf(const StyleOptions& style)
{
    auto font
        = runtime::theme::font(style.fontSize, style.fontWeight == "bold" ? QFont::Bold : QFont::Normal);
    font.setItalic(style.fontStyle == "italic");
    return font;
}

Qt::Alignment alignOf(const StyleOptions& style)
{
    return style.align == "center" ? Qt::AlignHCenter
        : style.align == "right"   ? Qt::AlignRight
                                   : Qt::AlignLeft;
}

runtime::TextBlock::Form formOf(const StyleOptions& style, int maxLines)
{
    return { .font = fontOf(style), .align = alignOf(style) | Qt::AlignVCenter, .maxLines = maxLines };
}

FittingFont fontThatFits(
    const StyleOptions& style, const QString& text, double width, const HeightFor& heightFor, int least)
{
    const auto words = text.simplified().split(' ');
    const auto isWide = [&](const QFont& font) {
        const QFontMetricsF metrics(font);
        return isSet(width) && std::ranges::any_of(words, [&](const QString& word) {
            return metrics.horizontalAdvance(word) > width;
        });
    };
    const auto isHigh = [&](const QFont& font) {
        runtime::TextBlock block;
        block.set(text, { .font = font, .maxLines = 0 });
        const auto height = heightFor(font);
        return isSet(height)
            && block.heightFor(isSet(width) ? width : block.naturalSize().width()) > std::ceil(height);
    };
    auto font = fontOf(style);
    while (font.pixelSize() > least && (isWide(font) || isHigh(font)))
        font.setPixelSize(font.pixelSize() - 1);
    return { font, !isWide(font) };
}

FittingFont fontThatFits(const StyleOptions& style, const QString& text, QSizeF room)
{
    return fontThatFits(style, text, room.width(), [&](const QFont&) { return room.height(); });
}

} // namespace engine
