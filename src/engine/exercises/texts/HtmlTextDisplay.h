#pragma once

#include "engine/exercises/activity/PlacedText.h"

namespace engine {

// A text with gaps, from a document of its own: paragraphs ("span"), lists of them, words with a style, and
// an "exerciseitem" where an item stands. It is drawn beneath the gaps.
class HtmlTextDisplay : public PlacedText {
public:
    HtmlTextDisplay(const QString& html, RoomFor roomFor);

private:
    runtime::RichText read(const runtime::XmlNode& document) const;
};

} // namespace engine
