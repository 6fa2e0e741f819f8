#pragma once

#include "runtime/components/Skin.h"
#include "runtime/components/TextBlock.h"
#include "runtime/looks/ButtonPainter.h"

namespace runtime {

class Button;

// Wears one row of the table of button looks. Draws plate, pictogram and label as one view, since a
// screen may hold hundreds of buttons.
class ButtonSkin : public Skin {
public:
    explicit ButtonSkin(const ButtonLook& look)
        : _look(look)
    {
    }
    const ButtonLook& look() const { return _look; }
    void hostChanged(); // its label or colour

protected:
    void build() override;
    void stateApplied() override;
    void styleChanged(const QString& name) override;
    void joinedStage() override { styleChanged({}); }
    QSizeF measure() override;
    void layOut(QSizeF) override { }
    void draw(QPainter& painter) override;
    QRectF drawnArea() const override { return ButtonPainter::drawnArea(_look, size()); }

private:
    const ButtonLook& _look;
    Button* _button = nullptr; // none: the host is a component of another kind
    ButtonState _state = ButtonState::Up;
    ButtonColors _colors;
    TextBlock _label;
};

} // namespace runtime
