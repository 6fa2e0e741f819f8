#pragma once

#include "runtime/components/HeldFinger.h"

namespace engine {

// Lets a tile be dragged with the finger, from the press on, within the view that it lies in.
//
//     TileDrag _drag{ *this };  // in the tile
class TileDrag : private runtime::Owner {
public:
    // The tile was let go where the stage's pointer is; or, with false, something else took the finger.
    static inline const runtime::EventType Dropped = "tileDropped";

    using Grip = std::function<bool(QPointF)>; // whether the tile can be taken there; none: everywhere
    explicit TileDrag(runtime::View& tile, const Grip& grip = {});

    void begin(runtime::PointerEvent& press); // by itself with a press on the tile; also for a copy of it
    bool isActive() const { return _finger != nullptr; }

private:
    runtime::View& _tile;
    std::unique_ptr<runtime::HeldFinger> _finger;
};

} // namespace engine
