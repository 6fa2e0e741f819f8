#pragma once

#include "runtime/views/View.h"

namespace engine::panel {

// The resources that a finger drags: a card, or a pile of them with their number.
class DragSprite : public runtime::View {
public:
    static constexpr QPointF GrabPoint{ 60, 60 }; // the finger doesn't cover it

    explicit DragSprite(int count);
};

} // namespace engine::panel
