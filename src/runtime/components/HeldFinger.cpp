/*
 * Reports a pressed finger's moves and, near the scroller's edge, keeps scrolling frame by frame.
 * PointerDrag feeds follow(), which starts the animation when pace() isn't zero.
 */
#include "runtime/components/HeldFinger.h"

#include "runtime/components/Scroller.h"
#include "runtime/views/Stage.h"

#include <algorithm>

namespace runtime {

HeldFinger::HeldFinger(View& item, PointerEvent& press, Moved moved, const Ended& ended)
    : _scroller(item.ancestor<Scroller>())
    , _moved(std::move(moved))
    , _drag(item)
{
    _drag.begin([this](PointerEvent& move) { follow(move.stagePoint()); },
        [ended](PointerEvent& lift) { ended(!lift.isTakenOver); });
    press.stopPropagation();
    item.listen(view::RemovedFromStage, this, [ended] { ended(false); });
}

void HeldFinger::follow(QPointF stagePoint)
{
    _point = stagePoint;
    _moved(_point);
    // One animation at a time: exchange() starts it only if none is running.
    if (pace().isNull() || std::exchange(_isScrolling, true))
        return;
    FrameClock::instance().animate(
        *this, [this, last = FrameClock::Milliseconds(0)](FrameClock::Milliseconds time) mutable {
            const auto before = _scroller->position();
            _scroller->scrollBy(pace() * double((time - last).count()));
            last = time;
            // Stops away from the edge or when the content no longer moves. At time 0 no distance
            // has been asked for, so standing still proves nothing yet.
            _isScrolling = !pace().isNull() && (_scroller->position() != before || time.count() == 0);
            _moved(_point);
            return _isScrolling;
        });
}

QPointF HeldFinger::pace() const
{
    constexpr double Edge = 48; // within which the content moves, the faster the further out
    constexpr double Most = 0.8;

    if (!_scroller)
        return {};
    const auto along = [](double at, double room) {
        // In a room of 300, a finger at 24 gives -24 / 48 * 0.8 = -0.4; at 300 or beyond it gives
        // the full 0.8.
        const auto beyond = std::min(at - Edge, 0.0) + std::max(at - room + Edge, 0.0);
        return std::clamp(beyond / Edge, -1.0, 1.0) * Most;
    };
    const auto point = _scroller->fromStage(_point);
    const QPointF pace(along(point.x(), _scroller->width()), along(point.y(), _scroller->height()));
    const auto most = _scroller->mostPosition();
    // A direction with nothing to scroll mustn't keep the animation alive.
    return { most.x() > 0 ? pace.x() : 0, most.y() > 0 ? pace.y() : 0 };
}

bool isBeneathFinger(const View& view)
{
    const auto point = view.fromStage(view.stage()->pointerPoint());
    return point.x() > 0 && point.y() > 0 && point.x() < view.width() && point.y() < view.height();
}

} // namespace runtime
