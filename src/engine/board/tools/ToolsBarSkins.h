#pragma once

namespace engine {

void addToolsBarSkins(); // of the bar, and of the panels of its tools

} // namespace engine
