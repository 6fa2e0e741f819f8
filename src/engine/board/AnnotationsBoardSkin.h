#pragma once

#include "runtime/components/Skin.h"

namespace engine {

// The layers of a board, from below.
class AnnotationsBoardSkin : public runtime::Skin {
    void build() override;
};

void addBoardSkins(); // once is enough

} // namespace engine
