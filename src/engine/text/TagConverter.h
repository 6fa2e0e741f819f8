#pragma once

#include "engine/text/TextFlow.h"

namespace engine {

// Titles carry a small markup: "<i>", "<b>", "<math>", "§sup§" and "§sub§", each ended by the same with a
// "/".
struct TagConverter {
    // One paragraph. None for a null text.
    static std::optional<TextFlow> getTextFlowFromString(const QString& text);
};

} // namespace engine
