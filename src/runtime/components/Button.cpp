/*
 * Follows the pointer over a button and turns it into a visual state, and keeps label and colour
 * in step with whichever skin is worn. A press starts a hold that ends at release, or early when
 * the button is disabled or leaves the stage. Changes only mark the skin state as stale; the
 * component's update applies it later.
 */
#include "runtime/components/Button.h"

#include "runtime/components/ButtonSkin.h"
#include "runtime/components/Label.h"

namespace runtime {

Button::Button(const QString& label, const QString& styleName)
    : _label(label)
{
    setStyleName(styleName);
    setPressable(true, false); // what lies on a button belongs to it
    listen(pointer::Press, this, &Button::onPress);
    listen(pointer::Release, this, &Button::onRelease);
    listen(pointer::RollOver, this, [this] { setOver(true); });
    listen(pointer::RollOut, this, [this] { setOver(false); });
}

void Button::setLabel(const QString& label)
{
    if (label == _label)
        return;
    _label = label;
    if (labelDisplay)
        labelDisplay->setText(label);
    // A painted skin has no label part and reads the text from its host, so it is told to measure
    // and draw again.
    if (auto* painted = dynamic_cast<ButtonSkin*>(skin()))
        painted->hostChanged();
}

void Button::setColor(QColor color)
{
    if (color == _color)
        return;
    _color = color;
    if (auto* painted = dynamic_cast<ButtonSkin*>(skin()))
        painted->hostChanged();
}

void Button::partAdded(const PartSlot& part)
{
    // The label may have been set before the skin existed, so a new part gets it on arrival.
    if (part == labelDisplay)
        labelDisplay->setText(_label);
}

// A painted look may ask for a margin that widens the touch area beyond the visible box on all
// sides.
bool Button::hits(QPointF point) const
{
    const auto* painted = dynamic_cast<const ButtonSkin*>(skin());
    const auto margin = painted ? painted->look().touchMargin : 0;
    return box().adjusted(-margin, -margin, margin, margin).contains(point);
}

ButtonState Button::state() const
{
    return buttonState({ .enabled = isEnabled(),
        .pressed = _press.isActive() && _isOver,
        .hovered = _isOver,
        .selected = isSelected() });
}

// ---- The pointer

void Button::onPress()
{
    _isOver = true;
    _press.begin({}, [this](PointerEvent&) { invalidateSkinState(); });
    invalidateSkinState();
    pressed();
}

void Button::onRelease(PointerEvent& event)
{
    // The hold was given up in between, so this release must not count.
    if (!_press.isActive())
        return;
    _press.end();
    invalidateSkinState();
    if (!event.isTakenOver)
        released();
}

void Button::letGo()
{
    _isOver = false;
    _press.end();
    invalidateSkinState();
}

void Button::setOver(bool isOver)
{
    if (std::exchange(_isOver, isOver) != isOver)
        invalidateSkinState();
}

} // namespace runtime
