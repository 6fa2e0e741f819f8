#pragma once

namespace engine {

void addGallerySkins(); // once, whoever calls

} // namespace engine
