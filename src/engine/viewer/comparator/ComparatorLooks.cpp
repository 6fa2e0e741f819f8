/*
 * Registers the button looks that the comparator refers to by name. The four arrangement looks
 * share one recipe and differ in name and sign, and the last of them also in when it turns faint.
 */
#include "engine/viewer/comparator/ComparatorLooks.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

// A sign on a plate that glows, and darkens under the finger.
ButtonLook arrangement(const QString& name, const QString& pictogram, ButtonStates faint = {})
{
    const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0xFFFFFF, 60), .blur = 3 };
    const Filter shadow{ .blur = 6, .distance = 2 };
    // dark is made from resting and differs in its fill alone, so both plates keep the same shape.
    const auto resting = plate(theme::GraphiteSelected).with({ glow }),
               dark = resting.filled(theme::Graphite);
    return { .name = name,
        .layers = { resting.in(Up | Disabled).faintIn(faint), dark.in(Over),
            dark.with({ glow, shadow }).in(Down), sign(pictogram, theme::OnGraphite).faintIn(faint) },
        .minimum = theme::Finger };
}

} // namespace

void addComparatorLooks()
{
    once([] {
        // Only the reset button passes Disabled as faint; for the others the default leaves the
        // set of faint states empty.
        looks::add({ arrangement("TileButtonSkin", "grid"), arrangement("VerticalAlignButtonSkin", "rows"),
            arrangement("HorizontalAlignButtonSkin", "columns"),
            arrangement("ResetButtonSkin", "undo", Disabled), looks::onBar("ComparatorBackButton", "back") });
    });
}

} // namespace engine
