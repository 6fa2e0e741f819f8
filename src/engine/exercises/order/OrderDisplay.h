#pragma once

#include "engine/exercises/tiles/TileDisplay.h"
#include "engine/exercises/tiles/TileDrag.h"

namespace engine {

// A tile that is dragged to its place.
class OrderDisplay : public TileDisplay<OrderObject> {
public:
    explicit OrderDisplay(OrderObject tile);
    QStringList styleClasses() const override { return { "OrderDisplay" }; }

    void judge(Feedback status); // what is saved of it

    bool isDragged() const { return _drag.isActive(); }

private:
    TileDrag _drag{ *this };
};

} // namespace engine
