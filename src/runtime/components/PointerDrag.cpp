/*
 * Follows a finger through listeners on the stage, all owned by _finger, so that dropping this
 * owner ends the drag. carry() builds on begin() and moves the view by a Standing, which remembers
 * where the view stood at the press.
 */
#include "runtime/components/PointerDrag.h"

#include "runtime/views/Stage.h"

#include <algorithm>

namespace runtime {

void PointerDrag::begin(const Handler& moved, const Handler& ended)
{
    end();
    auto* stage = _view.stage();
    if (!stage)
        return;
    _finger = std::make_unique<Owner>();
    // Reset here and not in end(), so that "ended" can still ask hasTakenOver().
    _hold = Hold::Shared;
    if (moved)
        stage->listen(pointer::Move, _finger.get(), moved);
    stage->listen(pointer::Lift, _finger.get(), [this, ended](PointerEvent& lift) {
        if (_hold == Hold::Taking)
            return; // it lifts for all others
        end();
        if (ended)
            ended(lift);
    });
    _view.listen(view::RemovedFromStage, _finger.get(), [this] { end(); });
}

void PointerDrag::carry(const PointerEvent& press, const QRectF& bounds, const Handler& ended)
{
    // Each move is reckoned from the press, not from the move before, so clamping at the bounds
    // doesn't add up. The parent's units are used because the view itself moves under the finger.
    const auto moved = [this, bounds, before = Standing(_view), start = press.pointIn(*_view.parent())](
                           const PointerEvent& move) {
        before.moveBy(move.pointIn(*_view.parent()) - start, bounds);
    };
    begin(moved, ended);
}

void PointerDrag::end()
{
    _finger.reset();
}

void PointerDrag::takeOver()
{
    if (!isActive() || hasTakenOver())
        return;
    const auto following = _finger->life();
    // Set before the call, so that the lift it causes doesn't end this drag.
    _hold = Hold::Taking;
    _view.stage()->takeOverPress();
    if (!following.expired()) // else somebody who lost the press has ended this, or dropped the view
        _hold = Hold::Taken;
}

// ---- Where it goes

static WishChange::Length shifted(double place, double by)
{
    return isSet(place) ? WishChange::Length(place + by) : std::nullopt;
}

// With start 0 and room 100, a length of 30 may stand from 0 to 70, and one of 150 from -50 to 0,
// where it covers the room.
static double keptInside(double place, double length, double start, double room)
{
    const auto end = start + room - length;
    return std::clamp(place, std::min(start, end), std::max(start, end));
}

Standing::Standing(View& view)
    : _view(view)
    , _wish(view.wish())
    , _place(view.x(), view.y())
    , _area(view.transform().mapRect(view.box()))
{
}

void Standing::moveBy(QPointF by, const QRectF& bounds) const
{
    if (!bounds.isEmpty()) {
        // Clamps the area where it would land, then turns the result back into a distance.
        const auto area = _area.translated(by);
        by = QPointF(keptInside(area.x(), area.width(), bounds.x(), bounds.width()),
                 keptInside(area.y(), area.height(), bounds.y(), bounds.height()))
            - _area.topLeft();
    }
    if (!_wish.inLayout || !_wish.hasPlace())
        return _view.moveTo(_place + by);
    // Opposite edges change by opposite amounts: 5 to the right makes a left of 10 into 15 and a
    // right of 20 into 15. Wishes that aren't set stay out.
    _view.wish({ .left = shifted(_wish.left, by.x()),
        .right = shifted(_wish.right, -by.x()),
        .top = shifted(_wish.top, by.y()),
        .bottom = shifted(_wish.bottom, -by.y()),
        .horizontalCenter = shifted(_wish.horizontalCenter, by.x()),
        .verticalCenter = shifted(_wish.verticalCenter, by.y()) });
}

} // namespace runtime
