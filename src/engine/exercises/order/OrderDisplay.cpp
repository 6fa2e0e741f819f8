/*
 * Gives a tile the same background whatever its document says, and writes a judgement into the
 * item as well as showing it.
 */
#include "engine/exercises/order/OrderDisplay.h"

namespace engine {
namespace {

OrderObject inColorOfWork(OrderObject tile)
{
    tile.styleOptions.backgroundColor = 0xD6DFFF;
    return tile;
}

} // namespace

OrderDisplay::OrderDisplay(OrderObject tile)
    : TileDisplay(inColorOfWork(std::move(tile)))
{
}

void OrderDisplay::judge(Feedback status)
{
    setStatus(item(), status);
    showFeedback(status);
}

} // namespace engine
