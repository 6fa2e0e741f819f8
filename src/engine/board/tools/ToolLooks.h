#pragma once

#include "engine/board/tools/PropertyBar.h"

namespace engine {

// The looks of the tool buttons, in two sets of nearly the same names: those of "drawingtools" stand on dark
// plates of their own, those of "varoskin" lie on the bar. Besides them, those of the toggles that open a
// bar.
void addToolLooks();

// What the items of the property bars wear: each shows its own value.
namespace itemSkins {
QString color(const runtime::Value& value, int index, int count);
QString size(const runtime::Value& value, int index, int count);
QString alpha(const runtime::Value& value, int index, int count);
QString arrow(const runtime::Value& value, int index, int count); // by its place in the row
} // namespace itemSkins

} // namespace engine
