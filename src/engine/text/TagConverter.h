#pragma once

#include "runtime/text/RichText.h"

namespace engine {

// Titles carry a small markup: "<i>", "<b>", "<math>", "§sup§" and "§sub§", each ended by the same with a
// "/". A RichLabel shows what comes of it.
struct TagConverter {
    // One paragraph. None for a null text.
    static std::optional<runtime::RichText> getTextFlowFromString(const QString& text);
};

} // namespace engine
