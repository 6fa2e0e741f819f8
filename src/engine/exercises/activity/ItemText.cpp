#include "engine/exercises/activity/ItemText.h"

#include "runtime/looks/Theme.h"
#include "runtime/views/Layout.h"

#include <QFontMetricsF>

#include <algorithm>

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

std::optional<QFont> fontThatFits(const StyleOptions& style, const QString& text, QSizeF room)
{
    constexpr int LeastSize = 10;

    const auto words = text.simplified().split(' ');
    const auto isWide = [&](const QFont& font) {
        const QFontMetricsF metrics(font);
        return isSet(room.width()) && std::ranges::any_of(words, [&](const QString& word) {
            return metrics.horizontalAdvance(word) > room.width();
        });
    };
    const auto isHigh = [&](const QFont& font) {
        runtime::TextBlock block;
        block.set(text, { .font = font, .maxLines = 0 });
        const auto width = isSet(room.width()) ? room.width() : block.naturalSize().width();
        return isSet(room.height()) && block.heightFor(width) > room.height();
    };
    auto font = fontOf(style);
    while (font.pixelSize() > LeastSize && (isWide(font) || isHigh(font)))
        font.setPixelSize(font.pixelSize() - 1);
    return isWide(font) ? std::nullopt : std::optional(font);
}

} // namespace engine
