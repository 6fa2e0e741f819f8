#pragma once

namespace engine {

void addMediaWindowSkins(); // once, whoever calls

} // namespace engine
