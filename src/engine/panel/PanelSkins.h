#pragma once

namespace engine::panel {

void addPanelSkins(); // once, whoever calls

} // namespace engine::panel
