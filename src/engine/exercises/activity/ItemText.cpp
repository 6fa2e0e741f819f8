#include "engine/exercises/activity/ItemText.h"

#include "runtime/looks/Theme.h"

namespace engine {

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

} // namespace engine
