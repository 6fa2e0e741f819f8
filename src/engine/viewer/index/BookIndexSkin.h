#pragma once

namespace engine {

void addIndexSkins(); // once, whoever calls

} // namespace engine
