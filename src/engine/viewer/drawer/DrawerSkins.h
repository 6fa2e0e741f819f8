#pragma once

namespace engine {

void addDrawerSkins(); // once, whoever calls

} // namespace engine
