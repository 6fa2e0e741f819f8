/*
 * Moves a tile with the finger that pressed it: begin() takes hold of the finger, the tile follows
 * until the hold ends, and then Dropped tells the listeners how it ended.
 */
#include "engine/exercises/tiles/TileDrag.h"

#include "runtime/views/View.h"

#include <algorithm>

namespace engine {

using namespace runtime;

TileDrag::TileDrag(View& tile, const Grip& grip)
    : _tile(tile)
{
    tile.listen(pointer::Press, this, [this, grip](Event& event) {
        auto& press = static_cast<PointerEvent&>(event);
        if (!grip || grip(press.pointIn(_tile)))
            begin(press);
    });
}

void TileDrag::begin(PointerEvent& press)
{
    if (!_tile.stage())
        return;
    _tile.bringToFront();
    // Where in the tile it was grabbed, in the parent's coordinates; the corner keeps this
    // distance from the finger.
    const auto grabbed = press.pointIn(*_tile.parent()) - QPointF(_tile.x(), _tile.y());
    _finger = std::make_unique<HeldFinger>(
        _tile, press,
        [this, grabbed](QPointF stagePoint) {
            const auto& paper = *_tile.parent();
            const auto corner = paper.fromStage(stagePoint) - grabbed;
            // A tile larger than its paper stays at 0.
            _tile.moveTo(std::clamp(corner.x(), 0.0, std::max(0.0, paper.width() - _tile.width())),
                std::clamp(corner.y(), 0.0, std::max(0.0, paper.height() - _tile.height())));
        },
        [this](bool isLifted) {
            _finger.reset();
            _tile.dispatch(Dropped, isLifted);
        });
}

} // namespace engine
