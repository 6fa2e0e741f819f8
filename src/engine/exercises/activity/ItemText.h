#pragma once

#include "engine/exercises/format/ItemOptions.h"
#include "runtime/components/TextBlock.h"

namespace engine {

// How an item's text is written.
QFont fontOf(const StyleOptions& style);
Qt::Alignment alignOf(const StyleOptions& style); // across
runtime::TextBlock::Form formOf(const StyleOptions& style, int maxLines); // in the middle of its height

// The item's font, or a smaller one with which the text fits into that room and no word breaks. A width or
// height that isn't set is as the text needs it.
struct FittingFont {
    QFont font;
    bool hasRoom; // false: a word is wider than the room even in the smallest letters
};
FittingFont fontThatFits(const StyleOptions& style, const QString& text, QSizeF room);

using HeightFor = std::function<double(const QFont&)>; // of the room, where it depends on the lines
constexpr int SmallestLetters = 10;
FittingFont fontThatFits(const StyleOptions& style, const QString& text, double width,
    const HeightFor& heightFor, int least = SmallestLetters);

} // namespace engine
