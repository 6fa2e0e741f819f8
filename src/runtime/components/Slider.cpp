/*
 * Keeps a value within its range and the thumb where the value says. setValue clamps and places
 * the thumb; a finger comes through take and follow, which turn its place into a value for
 * setValue. Only that way sends events.
 */
#include "runtime/components/Slider.h"

#include <algorithm>

namespace runtime {

Slider::Slider()
{
    setKeepsFocus(true);
}

void Slider::partAdded(const PartSlot& part)
{
    if (part == thumb) {
        thumb->wish({ .inLayout = false });
        thumb->listen(pointer::Press, this, &Slider::take);
        thumb->listen(view::UpdateComplete, this, &Slider::placeThumb);
    } else if (part == track) {
        track->listen(pointer::Press, this, &Slider::take);
        track->listen(view::UpdateComplete, this, &Slider::placeThumb);
    } else if (part == playedArea) {
        playedArea->wish({ .inLayout = false });
    }
}

void Slider::setRange(double minimum, double maximum)
{
    _minimum = minimum;
    // A maximum below the minimum is raised to it, as std::clamp needs. setValue then brings the
    // old value into the new range.
    _maximum = std::max(minimum, maximum);
    setValue(_value);
}

void Slider::setValue(double value)
{
    _value = std::clamp(value, _minimum, _maximum);
    placeThumb();
}

void Slider::placeThumb()
{
    // Parts arrive one by one, and room() needs both.
    if (!thumb || !track)
        return;
    // In a range from 0 to 100, value 25 with a track of 220 and a thumb of 20 stands at 50 of
    // 200. playedArea is then 60 wide, up to the thumb's middle. An empty range puts the thumb at
    // the start.
    const auto part = _maximum > _minimum ? (_value - _minimum) / (_maximum - _minimum) : 0;
    const auto start = thumb->parent()->fromStage(track->toStage({ 0, 0 }));
    const auto x = start.x() + part * std::max(room(), 0.0);
    thumb->moveTo(x, start.y() + (track->height() - thumb->height()) / 2);
    if (playedArea) {
        playedArea->moveTo(start.x(), start.y() + (track->height() - playedArea->height()) / 2);
        playedArea->setWidth(x - start.x() + thumb->width() / 2);
    }
}

// Beside the thumb the value jumps to the finger at once.
void Slider::take(PointerEvent& press)
{
    const auto inThumb = press.pointIn(*thumb).x();
    // On the thumb, the finger keeps the spot it took; beside it, the thumb's middle comes under
    // the finger.
    const auto grabbed = press.target() == thumb.get() ? inThumb : thumb->width() / 2;
    _drag.begin([this, grabbed](PointerEvent& move) { follow(move.pointIn(*track).x() - grabbed); },
        [this](PointerEvent&) { dispatch(slider::ChangeEnd); });
    dispatch(slider::ChangeStart);
    if (press.target() != thumb.get())
        follow(press.pointIn(*track).x() - grabbed);
}

void Slider::follow(double x)
{
    if (room() <= 0)
        return;
    const auto before = _value;
    // Past the ends of the track this leaves the range, and setValue clamps it; while the value
    // stays at an end, no Change is sent.
    setValue(_minimum + (_maximum - _minimum) * x / room());
    if (_value != before)
        dispatch(slider::Change);
}

} // namespace runtime
