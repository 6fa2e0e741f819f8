#include "engine/viewer/comparator/ComparatorLooks.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine {
namespace {

using enum ButtonState;

// A sign on a plate that glows, and darkens under the finger.
ButtonLook arrangement(const QString& name, const QString& pictogram, double disabledAlpha = 1)
{
    const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0xFFFFFF, 60), .blur = 3 };
    const Filter shadow{ .blur = 6, .distance = 2 };
    const auto plate = [](ButtonStates states, QColor color, Filters filters, double alpha = 1) {
        return Layer{ .states = states,
            .fill = color,
            .corners = theme::Corner,
            .alpha = alpha,
            .filters = std::move(filters) };
    };
    const Place middle{ .size = { 24, 24 } };
    return { .name = name,
        .layers = { plate(Up, theme::GraphiteSelected, { glow }),
            plate(Disabled, theme::GraphiteSelected, { glow }, disabledAlpha),
            plate(Over, theme::Graphite, { glow }), plate(Down, theme::Graphite, { glow, shadow }),
            { .states = Up | Over | Down,
                .pictogram = pictogram,
                .fill = theme::OnGraphite,
                .place = middle },
            { .states = Disabled,
                .pictogram = pictogram,
                .fill = theme::OnGraphite,
                .place = middle,
                .alpha = disabledAlpha } },
        .minimum = { theme::Touch, theme::Touch } };
}

} // namespace

void addComparatorLooks()
{
    once([] {
        looks::add({ arrangement("TileButtonSkin", "grid"), arrangement("VerticalAlignButtonSkin", "rows"),
            arrangement("HorizontalAlignButtonSkin", "columns"), arrangement("ResetButtonSkin", "undo", 0.3),
            looks::onBar("ComparatorBackButton", "back") });
    });
}

} // namespace engine
