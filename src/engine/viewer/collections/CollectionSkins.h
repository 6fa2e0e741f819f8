#pragma once

namespace engine {

void addCollectionSkins(); // once, whoever calls

} // namespace engine
