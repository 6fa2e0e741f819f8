#pragma once

namespace engine {

void addViewerSkins(); // once, whoever calls

} // namespace engine
