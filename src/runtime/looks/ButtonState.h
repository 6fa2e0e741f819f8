#pragma once

#include <QFlags>
#include <QString>

namespace runtime {

// How a button shows itself; a toggle that is on has a form of its own of each state. One bit each, so
// that a look can name several at once: Over | Down.
enum class ButtonState : unsigned char {
    Up = 1,
    Over = 2,
    Down = 4,
    Disabled = 8,
    UpAndSelected = 16,
    OverAndSelected = 32,
    DownAndSelected = 64,
    DisabledAndSelected = 128,
};
Q_DECLARE_FLAGS(ButtonStates, ButtonState)
Q_DECLARE_OPERATORS_FOR_FLAGS(ButtonStates)

inline constexpr ButtonStates OverStates = ButtonState::Over | ButtonState::OverAndSelected;
inline constexpr ButtonStates DownStates = ButtonState::Down | ButtonState::DownAndSelected;
inline constexpr ButtonStates DisabledStates = ButtonState::Disabled | ButtonState::DisabledAndSelected;
inline constexpr ButtonStates SelectedStates = ButtonState::UpAndSelected | ButtonState::OverAndSelected
    | ButtonState::DownAndSelected | ButtonState::DisabledAndSelected;
inline constexpr ButtonStates AllStates = ButtonStates::fromInt(0xFF);

struct ButtonFlags {
    bool enabled = true;
    bool pressed = false;
    bool hovered = false;
    bool selected = false;
};
ButtonState buttonState(ButtonFlags flags);

// "up", "over", … "disabledAndSelected". An unknown name is "up".
QString nameOf(ButtonState state);
ButtonState buttonState(const QString& name);

} // namespace runtime
