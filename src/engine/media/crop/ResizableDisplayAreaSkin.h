#pragma once

namespace engine {

// The looks of the crop display area and of its buttons.
void addCropSkins(); // once, whoever calls

} // namespace engine
