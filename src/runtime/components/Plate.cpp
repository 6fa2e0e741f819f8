/*
 * Draws a box with its own fill or with a SharedFill. A change of the shared fill is dispatched to
 * the plates that listen, and each redraws itself.
 */
#include "runtime/components/Plate.h"

#include "runtime/looks/PlatePainter.h"

namespace runtime {
namespace {

const EventType FillChanged = "fillChanged";

} // namespace

void SharedFill::setFill(Fill fill)
{
    _fill = std::move(fill);
    dispatch(FillChanged);
}

Plate::Plate(Fill fill, Corners corners, Border border)
    : _fill(std::move(fill))
    , _corners(corners)
    , _border(border)
{
}

void Plate::setFill(Fill fill)
{
    // The shared fill has to go first, because draw() prefers it to _fill.
    setFill(std::shared_ptr<SharedFill>());
    _fill = std::move(fill);
    redraw();
}

void Plate::setFill(std::shared_ptr<SharedFill> fill)
{
    // Otherwise the former fill would go on redrawing this plate.
    if (_shared)
        _shared->unlistenAll(this);
    _shared = std::move(fill);
    if (_shared)
        _shared->listen(FillChanged, this, [this] { redraw(); });
    redraw();
}

void Plate::setBorder(Border border)
{
    _border = border;
    redraw();
}

void Plate::draw(QPainter& painter)
{
    drawPlate(painter, box(), _shared ? _shared->fill() : _fill, _corners, _border);
}

} // namespace runtime
