/*
 * Moves a content behind a clipped window. Finger, glide and wheel all end in scrollTo, which
 * keeps _position inside, shifts the content and sends scroll::Moved. A press begins _trace,
 * follow pans and adds samples to it, and letGo takes from them the speed for glide. layOut fits
 * _position again when sizes have changed.
 */
#include "runtime/components/Scroller.h"

#include <algorithm>
#include <cmath>

namespace runtime {
namespace {

constexpr double PanStart = 8; // what a finger that presses may slip
constexpr double BarWidth = 4;
constexpr double LeastBar = 32;
constexpr double LeastSpeed = 0.02; // pixels a millisecond
constexpr double GlideTime = 325; // in which the speed falls to a third, in milliseconds
constexpr FrameClock::Milliseconds BarsStay{ 700 }, BarsStayAtFirst{ 2000 };
constexpr FrameClock::Milliseconds SpeedTime{ 100 }; // of the last moves that count for the speed

// std::clamp must not get an upper bound below the lower one, so a negative most counts as 0.
double clampedTo(double value, double most)
{
    return std::clamp(value, 0.0, std::max(0.0, most));
}

} // namespace

Scroller::Scroller(Qt::Orientations directions)
    : _directions(directions)
{
    setClipped(true);
    for (auto& bar : _bars) {
        bar = make<Plate>(theme::rgb(0x000000, 90), BarWidth / 2);
        bar->setPressable(false);
        bar->setVisible(false);
    }
    setContent(std::make_shared<View>());
    // Two listeners for one press: the capturing one sees it before the content does and can
    // withhold it, the other gets it on its way up, if nothing in the content has stopped it.
    listen(pointer::Press, this, &Scroller::onAnyPress, { .capture = true });
    listen(pointer::Press, this, &Scroller::onPress);
    listen(pointer::Wheel, this, &Scroller::onWheel);
}

void Scroller::setDirections(Qt::Orientations directions)
{
    _directions = directions;
    invalidateLayout();
}

void Scroller::setContent(std::shared_ptr<View> content)
{
    if (_content)
        remove(_content.get());
    _content = std::move(content);
    insert(0, _content);
}

// ---- Place

QSizeF Scroller::measure()
{
    return _content->preferredSize();
}

void Scroller::layOut(QSizeF size)
{
    const auto wished = _content->preferredSize();
    // A window of 300 by 400 that scrolls down gives a content wishing 500 by 900 the size 300 by
    // 900, which leaves 500 to scroll. A smaller content is stretched to the window.
    const QSizeF room(
        _directions.testFlag(Qt::Horizontal) ? std::max(size.width(), wished.width()) : size.width(),
        _directions.testFlag(Qt::Vertical) ? std::max(size.height(), wished.height()) : size.height());
    place(*_content, { -_position, room });
    // Only after place(), since mostPosition() reads the content's new size. If 900 shrink to 600
    // in a window of 400, position 500 becomes 200.
    _position
        = { clampedTo(_position.x(), mostPosition().x()), clampedTo(_position.y(), mostPosition().y()) };
    moveContent();
    placeBars();
    // The left side yields the old value and the right side reads the new one, so this happens
    // only when the content begins to exceed the room, not at each layout.
    if (!std::exchange(_hasMore, !mostPosition().isNull()) && _hasMore)
        showBars(BarsStayAtFirst);
    for (const auto& bar : _bars)
        bar->setVisible(_hasMore && bar->isVisible()); // all fits again
}

QPointF Scroller::mostPosition() const
{
    return { std::max(0.0, _content->width() - width()), std::max(0.0, _content->height() - height()) };
}

void Scroller::scrollTo(QPointF position)
{
    const auto most = mostPosition();
    position = { clampedTo(position.x(), most.x()), clampedTo(position.y(), most.y()) };
    // At an end no event is sent and no bar appears.
    if (position == _position)
        return;
    _position = position;
    moveContent();
    showBars(BarsStay);
}

void Scroller::moveContent()
{
    // Only the view is rounded; _position keeps its fraction, or slow moves of less than half a
    // pixel would be lost.
    _content->moveTo(-std::round(_position.x()), -std::round(_position.y())); // texts stay sharp
    dispatch(scroll::Moved);
}

void Scroller::reveal(const QRectF& area)
{
    // With a room of 100 at position 50, an area from 170 to 200 leads to 100, where its end just
    // fits. One larger than the room, from 60 to 260, leads to 60, its start.
    auto nearest = [](double position, double from, double to, double room) {
        return from < position ? from : std::max(position, std::min(from, to - room));
    };
    scrollTo({ nearest(_position.x(), area.left(), area.right(), width()),
        nearest(_position.y(), area.top(), area.bottom(), height()) });
}

void Scroller::placeBars()
{
    const auto most = mostPosition();
    // A room of 400 for a content of 1600 gives a bar of 100; halfway through the content it
    // stands at 150 of the 300 left.
    auto length = [](double room, double all) {
        return std::max(LeastBar, room * room / all);
    };
    if (most.x() > 0) {
        const auto bar = length(width(), _content->width());
        place(*_bars[0],
            { _position.x() / most.x() * (width() - bar), height() - BarWidth - 2, bar, BarWidth });
    }
    if (most.y() > 0) {
        const auto bar = length(height(), _content->height());
        place(*_bars[1],
            { width() - BarWidth - 2, _position.y() / most.y() * (height() - bar), BarWidth, bar });
    }
}

void Scroller::showBars(FrameClock::Milliseconds time)
{
    if (!_showsThinBars)
        return;
    placeBars();
    const auto most = mostPosition();
    _bars[0]->setVisible(most.x() > 0);
    _bars[1]->setVisible(most.y() > 0);
    _hideBars.start(time);
}

// ---- The finger

QPointF Scroller::along(QPointF distance) const
{
    return { _directions.testFlag(Qt::Horizontal) ? distance.x() : 0,
        _directions.testFlag(Qt::Vertical) ? distance.y() : 0 };
}

void Scroller::onAnyPress(PointerEvent& event)
{
    // A finger that stops the gliding content presses nothing in it.
    if (!std::exchange(_isGliding, false))
        return;
    // This keeps the press from the other listener as well, so onPress is called by hand. Taking
    // over at once lets the finger pan without first passing PanStart.
    event.stopImmediatePropagation();
    onPress(event);
    _drag.takeOver();
}

void Scroller::onPress(PointerEvent& event)
{
    _trace = { { FrameClock::instance().now(), event.stagePoint() } };
    _drag.begin([this](PointerEvent& move) { follow(move); }, [this](PointerEvent& lift) { letGo(lift); });
}

bool Scroller::isPan(QPointF stagePoint) const
{
    // Scrolling down, a finger that went 6 across and 10 down pans, as 10 is at least half of 16;
    // one that went 12 across and 10 down doesn't. Without anything to scroll the press stays with
    // the others.
    const auto moved = fromStage(stagePoint) - fromStage(_trace.front().point);
    const auto mine = along(moved);
    return mine.manhattanLength() > PanStart && mine.manhattanLength() >= moved.manhattanLength() / 2
        && !mostPosition().isNull();
}

void Scroller::follow(const PointerEvent& event)
{
    const auto now = FrameClock::instance().now();
    const auto point = event.stagePoint();
    if (!_drag.hasTakenOver()) {
        if (!isPan(point))
            return;
        _drag.takeOver();
        _trace.clear(); // from here, or the content would jump
    } else {
        scrollBy(along(fromStage(_trace.back().point) - fromStage(point)));
    }
    _trace.push_back({ now, point });
    // The sample just added has age 0 and stays, so _trace is never empty here and letGo can read
    // both its ends.
    std::erase_if(_trace, [&](const Sample& sample) { return now - sample.time > SpeedTime; });
}

void Scroller::letGo(const PointerEvent& event)
{
    const bool wasPanning = _drag.hasTakenOver() && !event.isTakenOver;
    const auto now = FrameClock::instance().now();
    // A finger that rested longer than SpeedTime before it lifted leaves the content where it is.
    if (!wasPanning || now - _trace.back().time > SpeedTime)
        return;
    const auto time = double((now - _trace.front().time).count());
    // 30 pixels in 60 ms are a speed of 0.5. A single sample can give a time of 0, and then there
    // is no speed.
    if (time > 0)
        glide(along(fromStage(_trace.front().point) - fromStage(_trace.back().point)) / time);
}

void Scroller::glide(QPointF speed)
{
    if (std::hypot(speed.x(), speed.y()) < LeastSpeed * 5)
        return;
    _isGliding = true;
    const auto start = _position;
    FrameClock::instance().animate(
        *this, [this, start, speed, mine = ++_glide](FrameClock::Milliseconds time) {
            // A press or the wheel ends the glide through _isGliding. The number ends an older one
            // whose callback still runs when a new glide has set the flag again.
            if (!_isGliding || mine != _glide)
                return false;
            const auto slowed = std::exp(-double(time.count()) / GlideTime);
            // Reckoned from the start and the time passed, so the frame rate doesn't matter. A
            // speed of 0.5 carries 0.5 * 325 = 162.5 pixels in the end.
            const auto wanted = start + speed * GlideTime * (1 - slowed);
            scrollTo(wanted);
            // scrollTo has cut the wish short, so an edge is reached; in either direction this
            // ends the whole glide.
            const bool isAtEnd = _position != wanted;
            _isGliding = !isAtEnd && std::hypot(speed.x(), speed.y()) * slowed > LeastSpeed;
            return _isGliding;
        });
}

void Scroller::onWheel(PointerEvent& event)
{
    const auto before = _position;
    // Otherwise the next frame of the glide would overwrite the place that the wheel sets.
    _isGliding = false;
    scrollBy(along(event.wheel));
    if (_position != before)
        event.stopPropagation(); // at its end, what lies around it scrolls
}

void Scroller::leftStage()
{
    _isGliding = false;
    _hasMore = false; // when it appears again, its bar does, too
}

} // namespace runtime
