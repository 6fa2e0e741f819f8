/*
 * Lets one finger pull out a rectangle over the screen. Arming makes the layer take hits; a press
 * then fixes the start, moves shift the end, and the release stops the hits and dispatches Drawn.
 * The corners stay until clear(), so listeners can read them after Drawn.
 */
#include "engine/viewer/tools/CaptureLayer.h"

#include "runtime/looks/Theme.h"
#include "runtime/views/Stage.h"

#include <QPainter>

using namespace runtime;

namespace engine {

void CaptureLayer::arm()
{
    clear();
    _isArmed = true;
    setKeepsPress(true); // a second finger zooms nothing
    listen(pointer::Press, this, &CaptureLayer::begin);
}

void CaptureLayer::clear()
{
    _finger.end();
    _isArmed = false;
    _start = _end = {};
    redraw();
}

QRectF CaptureLayer::rectangle() const
{
    // The finger may go up or left: from (100, 100) to (40, 60) gives 60 by 40 at (40, 60).
    return QRectF(_start, _end).normalized();
}

void CaptureLayer::begin(PointerEvent& press)
{
    press.stopPropagation();
    _start = _end = press.stagePoint();
    _finger.begin(
        [this](PointerEvent& move) {
            _end = move.stagePoint();
            redraw();
        },
        [this](PointerEvent&) {
            _isArmed = false;
            dispatch(Drawn);
        });
}

void CaptureLayer::draw(QPainter& painter)
{
    if (rectangle().isEmpty())
        return;
    painter.setPen(QPen(theme::rgb(0xCCCCCC, 204), 2));
    painter.setBrush(theme::rgb(0x333333, 77));
    painter.drawRect(QRectF(fromStage(_start), fromStage(_end)).normalized());
}

} // namespace engine
