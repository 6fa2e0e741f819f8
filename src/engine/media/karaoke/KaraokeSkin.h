#pragma once

namespace engine {

void addKaraokeSkin(); // once, whoever calls

} // namespace engine
