#include "engine/viewer/tools/ShelfButton.h"

using namespace runtime;

namespace engine {

using enum ButtonState;

constexpr double LineHeight = 3;

ButtonLook shelfButton(const ShelfButton& button)
{
    constexpr auto LitStates = UpAndSelected | OverAndSelected | DownAndSelected;
    const auto pressed = Fill::gradient(theme::rgb(0x999999), theme::rgb(0x333333));
    const auto lit = Fill::gradient(theme::rgb(0x333333), theme::rgb(0x999999));

    // Darkens the bar under a finger, and while it is on.
    const auto plate = [](ButtonStates states, const Fill& fill, double alpha, Filters glow = {}) {
        return Layer{ .states = states,
            .fill = fill,
            .corners = theme::Corner,
            .alpha = alpha,
            .isMultiplied = true,
            .filters = std::move(glow) };
    };
    const auto glow = [](double blur, double strength) {
        return Filters{
            { .kind = Filter::Kind::Glow, .color = theme::Accent, .blur = blur, .strength = strength }
        };
    };
    const auto line = [](Qt::Alignment edge) {
        return Layer{
            .states = LitStates, .fill = theme::Accent, .place = { .size = { 0, LineHeight }, .align = edge }
        };
    };
    const auto sign = [&](ButtonStates states, Filters shadow, double alpha = 1) {
        return Layer{ .states = states,
            .pictogram = button.pictogram,
            .fill = theme::OnGraphite,
            .place
            = { .size = { 24, 24 }, .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 12, 0, 0, 0 } },
            .alpha = alpha,
            .filters = std::move(shadow) };
    };

    ButtonLook look{ .name = button.name,
        .layers = {
            plate(Up, theme::Paper, 0.01),
            { .states = Over, .fill = theme::GraphiteHovered, .corners = theme::Corner },
            plate(Down, pressed, 0.38),
            plate(DisabledStates, button.disabled.isEmpty() ? Fill(theme::Paper) : button.disabled, 0.3),
            plate(UpAndSelected | OverAndSelected, lit, 0.38, glow(6, 1)),
            plate(DownAndSelected, lit, 0.56, glow(2, 168.0 / 255)),
            line(Qt::AlignTop),
            line(Qt::AlignBottom),
            sign(Up, {}),
            sign(AllStates & ~(Up | DisabledStates), button.signShadow),
        },
        .labels = { { .color = theme::OnGraphite,
            .place = { .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 44, 8, 16, 8 } } } },
        .minimum = { theme::Touch, theme::Touch } };
    if (!button.hidesDisabledSign)
        look.layers.push_back(sign(DisabledStates, button.signShadow, 0.3));
    return look;
}

} // namespace engine
