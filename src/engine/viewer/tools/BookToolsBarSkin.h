#pragma once

namespace engine {

void addBookToolsSkins(); // once, whoever calls

} // namespace engine
