#pragma once

namespace engine {

void addBoardSkins(); // of the board and its frame; once is enough

} // namespace engine
