#pragma once

namespace engine {

// The look of the window of crops.
void addCropViewSkins(); // once, whoever calls

} // namespace engine
