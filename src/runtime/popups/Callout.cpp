/*
 * Places a popup beside its owner, each axis on its own. settle() takes the boxes of both on the
 * stage, and startInside() tries the wanted side, then the opposite one, and at last pushes the
 * result into the window. As this runs in each layout, the callout follows an owner that moves. A
 * toggle button can be bound to it, and a press on the owner that closes it is used up.
 */
#include "runtime/popups/Callout.h"

#include "runtime/looks/Theme.h"
#include "runtime/views/Stage.h"

#include <algorithm>

namespace runtime {
namespace {

using Side = Callout::Side;

constexpr double Distance = theme::Step / 2;

// For an anchor at 100 that is 40 long and a callout of 200, Middle gives 100 + (40 - 200) / 2 =
// 20 and End gives -60.
double startAt(Side side, double anchor, double anchorLength, double length)
{
    switch (side) {
    case Side::Before:
        return anchor - length - Distance;
    case Side::Start:
        return anchor;
    case Side::Middle:
        return anchor + (anchorLength - length) / 2;
    case Side::End:
        return anchor + anchorLength - length;
    case Side::After:
        return anchor + anchorLength + Distance;
    }
    return anchor;
}

// On the opposite side when only that one has room; in any case inside the window.
double startInside(Side side, double anchor, double anchorLength, double length, double window)
{
    auto fits = [&](double start) {
        return start >= 0 && start + length <= window;
    };
    // In a window of 800, with an anchor at 700 that is 40 long, a callout of 200 doesn't fit
    // After; Before starts at 500 less Distance and is taken.
    auto start = startAt(side, anchor, anchorLength, length);
    if (!fits(start) && (side == Side::Before || side == Side::After)) {
        const auto other
            = startAt(side == Side::Before ? Side::After : Side::Before, anchor, anchorLength, length);
        if (fits(other))
            start = other;
    }
    // One longer than the window starts at 0. The inner max is needed because clamp() must not get
    // an upper bound below the lower one.
    return std::round(std::clamp(start, 0.0, std::max(0.0, window - length)));
}

} // namespace

Callout::Callout(Side horizontal, Side vertical)
    : _horizontal(horizontal)
    , _vertical(vertical)
{
    setClosesOutside(true);
}

void Callout::setToggle(ToggleButton& toggle)
{
    toggle.listen(pointer::Click, this, [this, &toggle] { toggle.isSelected() ? open(toggle) : close(); });
    // The button follows the events of the popup, not its own click, so it also goes off when a
    // press outside or the back key closes the callout.
    listen(popup::Open, &toggle, [&toggle] { toggle.setSelected(true); });
    listen(popup::Close, &toggle, [&toggle] { toggle.setSelected(false); });
}

void Callout::open(View& owner, bool modal)
{
    growLike(owner);
    Popup::open(owner, modal);
}

void Callout::settle(QSizeF window)
{
    if (!owner())
        return;
    const auto anchor = owner()->stageBox();
    const auto box = stageBox();
    moveTo(startInside(_horizontal, anchor.x(), anchor.width(), box.width(), window.width()),
        startInside(_vertical, anchor.y(), anchor.height(), box.height(), window.height()));
}

void Callout::pressedOutside(PointerEvent& press)
{
    const auto* pressed = press.targetAs<View>();
    const bool isOnAnchor = owner() && owner()->contains(pressed);
    // Fetched before the call below, which may close the callout and take it off the stage.
    auto* stage = this->stage();
    Popup::pressedOutside(press);
    if (isOpen() || !isOnAnchor)
        return;
    press.stopImmediatePropagation();
    stage->takeOverPress();
}

} // namespace runtime
