/*
 * Turns flags and names into the one bit of a state, and back. A name's place in the table is the
 * number of its bit, so the table and the enum must keep the same order.
 */
#include "runtime/looks/ButtonState.h"

#include <array>
#include <bit>

namespace runtime {
namespace {

const std::array<QString, 8> names{
    QStringLiteral("up"),
    QStringLiteral("over"),
    QStringLiteral("down"),
    QStringLiteral("disabled"),
    QStringLiteral("upAndSelected"),
    QStringLiteral("overAndSelected"),
    QStringLiteral("downAndSelected"),
    QStringLiteral("disabledAndSelected"),
};

ButtonState stateAt(int index)
{
    return ButtonState(1 << index);
}

} // namespace

ButtonState buttonState(ButtonFlags flags)
{
    // Disabled beats pressed, and pressed beats hovered. Pressed and selected give 2 + 4 = 6, the
    // bit of DownAndSelected.
    const int plain = !flags.enabled ? 3 : flags.pressed ? 2 : flags.hovered ? 1 : 0;
    return stateAt(plain + (flags.selected ? 4 : 0));
}

QString nameOf(ButtonState state)
{
    // Exactly one bit must be set.
    return names[std::countr_zero(unsigned(state))];
}

ButtonState buttonState(const QString& name)
{
    const auto place = std::find(names.begin(), names.end(), name);
    return place == names.end() ? ButtonState::Up : stateAt(int(place - names.begin()));
}

} // namespace runtime
