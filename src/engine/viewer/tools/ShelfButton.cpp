/*
 * Composes the look of a shelf button from layers bound to button states: a plate for each state,
 * accent lines at top and bottom while it is selected, and the sign with the label beside it.
 */
#include "engine/viewer/tools/ShelfButton.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {

using enum ButtonState;

constexpr double LineHeight = 3;

ButtonLook shelfButton(const ShelfButton& button)
{
    static constexpr auto LitStates = UpAndSelected | OverAndSelected | DownAndSelected;
    const auto pressed = Fill::gradient(theme::rgb(0x999999), theme::rgb(0x333333));
    const auto lit = Fill::gradient(theme::rgb(0x333333), theme::rgb(0x999999));

    // Darkens the bar under a finger, and while it is on.
    auto shade = plate(theme::Paper);
    // Set on the shared base, so the plates derived from it below carry it too; the hovered plate
    // is built separately.
    shade.isMultiplied = true;
    // The glow tightens under a finger: blur 6 at strength 1 becomes blur 2 at 168/255, about
    // 0.66.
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
    const auto icon = sign(button.pictogram, theme::OnGraphite).placed(atLeft());

    // An empty disabled fill becomes theme::Paper, as at rest, but at 0.3 instead of 0.01.
    ButtonLook look{ .name = button.name,
        .layers = {
            shade.faded(0.01).in(Up),
            plate(theme::GraphiteHovered).in(Over),
            shade.filled(pressed).faded(0.38).in(Down),
            shade.filled(button.disabled.isEmpty() ? theme::Paper : button.disabled).faded(0.3).in(DisabledStates),
            shade.filled(lit).faded(0.38).with(glow(6, 1)).in(UpAndSelected | OverAndSelected),
            shade.filled(lit).faded(0.56).with(glow(2, 168.0 / 255)).in(DownAndSelected),
            line(Qt::AlignTop),
            line(Qt::AlignBottom),
            icon.in(Up),
            icon.with(button.signShadow).in(Over | Down | LitStates),
        },
        .labels = { { .color = theme::OnGraphite, .place = afterSign() } },
        .minimum = theme::Finger };
    // No sign layer above covers the disabled states, so without this one a disabled button shows
    // its label alone.
    if (!button.hidesDisabledSign)
        look.layers.push_back(icon.with(button.signShadow).faded(0.3).in(DisabledStates));
    return look;
}

} // namespace engine
