#include "runtime/components/ButtonSkin.h"

#include "runtime/components/Button.h"

namespace runtime {
namespace {

// The style that tints controls, as a number 0xRRGGBB.
const QString ChromeColor = "chromeColor";

} // namespace

void ButtonSkin::build()
{
    _button = dynamic_cast<Button*>(&host());
    hostChanged();
}

void ButtonSkin::hostChanged()
{
    _colors.own = _button ? _button->color() : QColor();
    invalidateSize();
    redraw();
}

void ButtonSkin::stateApplied()
{
    _state = buttonState(state());
    setAlpha(_look.alphaIn(_state));
    redraw();
}

void ButtonSkin::styleChanged(const QString&)
{
    const auto tint = _look.isTinted ? style(ChromeColor) : Value();
    _colors.tint = tint.isNumber() ? theme::rgb(unsigned(tint.toInt())) : QColor();
    redraw();
}

QSizeF ButtonSkin::measure()
{
    if (!_button || _look.labels.empty())
        return _look.sizeFor({});
    // In the first form of the label, so that no state moves what stands around the button.
    const auto& form = _look.labels.front();
    _label.set(_button->label(), { form.font(), form.place.align });
    return _look.sizeFor(_button->label().isEmpty() ? QSizeF() : _label.naturalSize());
}

void ButtonSkin::draw(QPainter& painter)
{
    ButtonPainter::shared().draw(painter, _look, _state, size(), _colors);
    const auto* form = _look.labelIn(_state);
    if (!_button || !form || _button->label().isEmpty())
        return;
    _label.set(_button->label(), { form->font(), form->place.align });
    _label.draw(painter, form->place.in(size()), form->color);
}

} // namespace runtime
