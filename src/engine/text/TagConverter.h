#pragma once

#include "runtime/text/RichText.h"

namespace engine {

// What a RichLabel shows of a title with marks (books/TitleMarkup.h).
struct TagConverter {
    // One paragraph. None for a null text.
    static std::optional<runtime::RichText> getTextFlowFromString(const QString& text);
};

} // namespace engine
