#pragma once

#include "engine/exercises/format/ItemOptions.h"
#include "runtime/components/TextBlock.h"

namespace engine {

// How an item's text is written.
QFont fontOf(const StyleOptions& style);
Qt::Alignment alignOf(const StyleOptions& style); // across
runtime::TextBlock::Form formOf(const StyleOptions& style, int maxLines); // in the middle of its height

// The item's font, or a smaller one with which the text fits into that room and no word breaks. A width or
// height that isn't set is as the text needs it. None: there is no room for such words.
std::optional<QFont> fontThatFits(const StyleOptions& style, const QString& text, QSizeF room);

} // namespace engine
