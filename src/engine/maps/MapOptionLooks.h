#pragma once

#include "runtime/looks/ButtonLook.h"

namespace engine::maps {

// What the shapes to create look like, and the toggles by which nodes and links are changed.
std::vector<runtime::ButtonLook> mapOptionLooks();

} // namespace engine::maps
