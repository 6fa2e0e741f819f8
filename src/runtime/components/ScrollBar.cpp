/*
 * Keeps a thumb on a track in step with a Scroller, and turns presses on the bar into scrolling.
 * The place is not stored here: each step goes to the scroller, whose scroll::Moved comes back to
 * placeThumb. Thumb, track and buttons share one _drag; what repeats while held also shares _step
 * and the timer _again.
 */
#include "runtime/components/ScrollBar.h"

#include "runtime/views/Stage.h"

#include <algorithm>

namespace runtime {
namespace {

constexpr double StepLength = 40;
constexpr double LeastThumb = 32;
constexpr FrameClock::Milliseconds FirstWait{ 400 }, NextWait{ 60 };

} // namespace

ScrollBar::ScrollBar(std::shared_ptr<Scroller> scroller, Qt::Orientation orientation)
    : _orientation(orientation)
    , _scroller(std::move(scroller))
{
    setKeepsFocus(true);
    _scroller->setShowsThinBars(false);
    _scroller->listen(scroll::Moved, this, &ScrollBar::placeThumb);
}

QStringList ScrollBar::styleClasses() const
{
    return { _orientation == Qt::Vertical ? "VScrollBar" : "HScrollBar", "ScrollBar" };
}

// A disabled bar keeps the state that Component gives it, even if there is nothing to scroll.
QString ScrollBar::skinState() const
{
    return isEnabled() && most() <= 0 ? QStringLiteral("inactive") : Component::skinState();
}

void ScrollBar::partAdded(const PartSlot& part)
{
    if (part == thumb) {
        thumb->wish({ .inLayout = false });
        thumb->listen(pointer::Press, this, &ScrollBar::pressThumb);
    } else if (part == track) {
        track->listen(pointer::Press, this, &ScrollBar::pressTrack);
        track->listen(view::UpdateComplete, this, &ScrollBar::placeThumb);
    } else if (part == decrementButton) {
        decrementButton->listen(pointer::Press, this, [this] { hold([this] { scrollBy(-StepLength); }); });
    } else if (part == incrementButton) {
        incrementButton->listen(pointer::Press, this, [this] { hold([this] { scrollBy(StepLength); }); });
    }
}

void ScrollBar::scrollBy(double distance)
{
    _scroller->scrollBy(_orientation == Qt::Vertical ? QPointF(0, distance) : QPointF(distance, 0));
}

// ---- The thumb

void ScrollBar::placeThumb()
{
    // Stands before the return, because the state turns "inactive" just when most() falls to 0.
    invalidateSkinState();
    if (!thumb || !track || most() <= 0)
        return;
    const auto room = along(track->size());
    // A track of 200, a page of 100 and 300 to scroll give 200 * 100 / 400 = 50; at position 150
    // the thumb then starts at 75. On a track shorter than LeastThumb it fills the track.
    const auto length = std::min(room, std::max(LeastThumb, room * page() / (page() + most())));
    const auto start = (room - length) * along(_scroller->position()) / most();
    const auto corner = thumb->parent()->fromStage(track->toStage({ 0, 0 }));
    if (_orientation == Qt::Vertical) {
        thumb->resizeTo(track->width(), length);
        thumb->moveTo(corner.x(), corner.y() + start);
    } else {
        thumb->resizeTo(length, track->height());
        thumb->moveTo(corner.x() + start, corner.y());
    }
}

void ScrollBar::pressThumb(PointerEvent& press)
{
    if (!track)
        return;
    // Every move is reckoned from the place at the press, so a finger that overshoots an end and
    // comes back finds the thumb under it again.
    const auto from = along(press.pointIn(*this)), position = along(_scroller->position());
    _drag.begin([this, from, position](PointerEvent& move) {
        // With 150 of way and 300 to scroll, 10 pixels of finger make 20 of content. A thumb as
        // long as the track leaves no way, and nothing to divide by.
        const auto way = along(track->size()) - along(thumb->size());
        if (way > 0)
            scrollBy(
                position + (along(move.pointIn(*this)) - from) * most() / way - along(_scroller->position()));
    });
}

// ---- Track and buttons

void ScrollBar::pressTrack(PointerEvent& press)
{
    if (!thumb)
        return;
    // Settled once at the press: a thumb that passes the pointer ends the steps instead of turning
    // back.
    const bool isBack = along(press.pointIn(*thumb)) < 0;
    hold([this, isBack] {
        const auto pointer = along(thumb->fromStage(stage()->pointerPoint()));
        if (isBack ? pointer < 0 : pointer > along(thumb->size())) // until the thumb is there
            scrollBy(isBack ? -page() : page());
    });
}

void ScrollBar::hold(std::function<void()> step)
{
    _drag.begin({}, [this](PointerEvent&) { _again.stop(); });
    step();
    // Each step starts the timer for the next, so they come 60 ms apart after a first wait of 400.
    _step = [this, step = std::move(step)] {
        step();
        _again.start(NextWait);
    };
    _again.start(FirstWait);
}

} // namespace runtime
