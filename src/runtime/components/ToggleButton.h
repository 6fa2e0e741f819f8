#pragma once

#include "runtime/components/Button.h"

namespace runtime {

namespace toggle {
inline const EventType Change = "change"; // the user flipped it; setting it from code sends nothing
}

// A button that is on or off. On a release `selected` flips first, then listeners on the whole stage hear
// the release, then come the click listeners, which may set it back.
class ToggleButton : public Button {
public:
    using Button::Button;
    QStringList styleClasses() const override { return { "ToggleButton", "Button" }; }

    bool isSelected() const override { return _selected; }
    void setSelected(bool selected);

    void setActsOnPress(bool actsOnPress) { _actsOnPress = actsOnPress; }
    void setStaysOn(bool staysOn) { _staysOn = staysOn; } // the user can't set it off

protected:
    void pressed() override;
    void released() override;

private:
    void flip();

    bool _selected = false;
    bool _actsOnPress = false;
    bool _staysOn = false;
};

// A box to tick with its label beside it.
class CheckBox : public ToggleButton {
public:
    using ToggleButton::ToggleButton;
    QStringList styleClasses() const override { return { "CheckBox", "ToggleButton", "Button" }; }
};

} // namespace runtime
