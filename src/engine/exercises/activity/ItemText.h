#pragma once

#include "engine/exercises/format/ItemOptions.h"
#include "runtime/components/TextBlock.h"

namespace engine {

// How an item's text is written.
QFont fontOf(const StyleOptions& style);
Qt::Alignment alignOf(const StyleOptions& style); // across
runtime::TextBlock::Form formOf(const StyleOptions& style, int maxLines); // in the middle of its height

} // namespace engine
