/*
 * A press on a tile puts a temporary line on the stage's overlay, which follows the finger until
 * it is let go. The tile makes no link itself: it only tells LineDrawn after a lift.
 */
#include "engine/exercises/match/MatchDisplay.h"

#include "runtime/views/Stage.h"

namespace engine {

using namespace runtime;

MatchDisplay::MatchDisplay(MatchObject tile)
    : TileDisplay(std::move(tile))
{
    listen(pointer::Press, this, &MatchDisplay::beginLine);
}

void MatchDisplay::beginLine(PointerEvent& press)
{
    if (!stage())
        return;
    // Kept in the tile's own units and turned into stage units at each move, so the line's start
    // stays on the tile.
    const auto start = press.pointIn(*this); // the tile may be scrolled on meanwhile
    _finger = std::make_unique<HeldFinger>(
        *this, press,
        [this, start](QPointF stagePoint) {
            auto& layer = stage()->overlay();
            if (!_line)
                _line = layer.make<MatchLine>(Feedback::None);
            _line->setLine({ layer.fromStage(toStage(start)), layer.fromStage(stagePoint) });
        },
        [this](bool isLifted) {
            endLine();
            if (isLifted)
                dispatch(LineDrawn);
        });
}

void MatchDisplay::endLine()
{
    _finger.reset();
    if (const auto line = std::exchange(_line, nullptr))
        line->removeFromParent();
}

} // namespace engine
