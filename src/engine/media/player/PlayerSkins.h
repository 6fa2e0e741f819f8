#pragma once

namespace engine {

void addPlayerSkins(); // once, whoever calls

} // namespace engine
