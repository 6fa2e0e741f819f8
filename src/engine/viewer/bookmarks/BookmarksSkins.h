#pragma once

namespace engine {

void addBookmarksSkins(); // once, whoever calls

} // namespace engine
