#pragma once

#include "runtime/looks/ButtonLook.h"

namespace engine::slides {

std::vector<runtime::ButtonLook> slideToolLooks(); // of the tools for drawing on a slide, and of its tiles

} // namespace engine::slides
