#include "runtime/components/Button.h"

#include "runtime/components/ButtonSkin.h"
#include "runtime/components/Label.h"
#include "runtime/views/Stage.h"

namespace runtime {

Button::Button(const QString& label, const QString& styleName)
    : _label(label)
{
    setStyleName(styleName);
    setPressable(true, false); // what lies on a button belongs to it
    listen(pointer::Press, this, &Button::onPress);
    listen(pointer::Release, this, &Button::onRelease);
    listen(pointer::RollOver, this, &Button::onRollOver);
    listen(pointer::RollOut, this, &Button::onRollOut);
}

void Button::setLabel(const QString& label)
{
    if (label == _label)
        return;
    _label = label;
    if (labelDisplay)
        labelDisplay->setText(label);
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
    if (part == labelDisplay)
        labelDisplay->setText(_label);
}

bool Button::hits(QPointF point) const
{
    const auto* painted = dynamic_cast<const ButtonSkin*>(skin());
    const auto margin = painted ? painted->look().touchMargin : 0;
    return box().adjusted(-margin, -margin, margin, margin).contains(point);
}

ButtonState Button::state() const
{
    return buttonState({ .enabled = isEnabled(),
        .pressed = _isPressed && _isOver,
        .hovered = _isOver,
        .selected = isSelected() });
}

void Button::setPointer(bool isOver, bool isPressed)
{
    if (isOver == _isOver && isPressed == _isPressed)
        return;
    _isOver = isOver;
    _isPressed = isPressed;
    invalidateSkinState();
}

void Button::onPress()
{
    setPointer(true, true);
    if (stage())
        stage()->listen(pointer::Release, this, &Button::onReleaseAnywhere);
    pressed();
}

void Button::onRelease(PointerEvent& event)
{
    if (!_isPressed)
        return;
    setPointer(_isOver, false);
    if (!event.isTakenOver)
        released();
}

void Button::onReleaseAnywhere()
{
    if (stage())
        stage()->unlisten(pointer::Release, this, &Button::onReleaseAnywhere);
    setPointer(_isOver, false);
}

void Button::onRollOver()
{
    setPointer(true, _isPressed);
}
void Button::onRollOut()
{
    setPointer(false, _isPressed);
}

void Button::enabledChanged()
{
    _isOver = _isPressed = false;
    Component::enabledChanged();
}

void Button::leftStage()
{
    setPointer(false, false);
}

} // namespace runtime
