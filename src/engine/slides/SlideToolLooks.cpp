/*
 * Describes the buttons of the slide editor as stacks of layers, each limited to the button states
 * in which it shows. A bevelled ground comes first and the pictogram follows it. The helpers build
 * the two families of tool buttons and the comment button, and slideToolLooks() gathers them into
 * one list for registration.
 */
#include "engine/slides/SlideToolLooks.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine::slides {
namespace {

using enum ButtonState;

// The kind is set here, so callers give just blur, distance and angle. The bevel is a copy, and
// the caller's filter stays as it was.
Layer ground(unsigned color, Filter bevel)
{
    bevel.kind = Filter::Kind::Bevel;
    return plate(theme::rgb(color), 0).with({ bevel });
}

// A dark tab, pressed in while it is chosen.
ButtonLook tab(const QString& name, const std::vector<Layer>& picture)
{
    // The two angles are nearly opposite, 174 degrees apart, so light and shade change sides and
    // the raised tab seems to sink.
    const Filter raised{ .blur = 2, .distance = 2, .angle = 45 };
    const Filter pressed{ .blur = 3, .distance = 3, .angle = 219 };
    // Each state has exactly one ground here; a state left out would show the pictogram without a
    // plate.
    ButtonLook look{ .name = "slides." + name,
        .layers = { ground(0x4D4D4C, raised).in(Up | DisabledStates), ground(0x5E5D5D, raised).in(Over),
            ground(0x5E5D5D, pressed).in(Down | UpAndSelected), ground(0x4D4D4C, pressed).in(OverAndSelected),
            ground(0x383838, pressed).in(DownAndSelected) },
        .minimum = theme::Finger };
    look.layers.insert(look.layers.end(), picture.begin(), picture.end());
    return look;
}

std::vector<Layer> pointer()
{
    // The shadow is deeper under the pointer and shallower when pressed or chosen; a press on a
    // chosen button drops it and greys the sign.
    const auto white = sign("pointer", theme::OnGraphite);
    const auto pressed = white.with({ { .blur = 2, .distance = 1 } });
    return { white.in(Up | DisabledStates), white.with({ { .blur = 4, .distance = 2 } }).in(Over),
        pressed.in(Down | UpAndSelected | OverAndSelected),
        white.filled(theme::rgb(0xCCCCCC)).in(DownAndSelected) };
}

// For texts and notes: a flat button that sinks in while it is chosen.
ButtonLook flat(const QString& name, const QString& pictogram, ButtonStates dimmed)
{
    const Filter resting{ .blur = 4, .distance = 1, .angle = 45 };
    // A press on a chosen button shows the resting ground, so it already looks released.
    return { .name = "slides." + name,
        .layers = { ground(0x4D4D4C, resting).in(Up | DisabledStates | DownAndSelected),
            ground(0x424242, resting).in(Over),
            ground(0x333333, { .blur = 2, .distance = 2, .angle = 219 }).in(Down),
            ground(0x333333, { .blur = 4, .distance = 2, .angle = 219 }).in(UpAndSelected),
            ground(0x333333, { .blur = 4, .distance = 1, .angle = 219 }).in(OverAndSelected),
            sign(pictogram, theme::OnGraphite).faintIn(DisabledStates) },
        .minimum = theme::Finger,
        .dimmed = dimmed };
}

// Points down while the comment is closed, and up to close it.
ButtonLook openComment()
{
    constexpr double Side = 25;
    const auto ink = theme::SecondaryText;
    // The margin brings the touch area up to theme::Touch on both axes: if that were 45, a button
    // of 25 would get 10 on each side.
    return { .name = "slides.OpenCommentBtnSkin",
        .layers = { sign("down", ink, 16).in(~SelectedStates), sign("up", ink, 16).in(SelectedStates) },
        .minimum = { Side, Side },
        .touchMargin = (theme::Touch - Side) / 2 };
}

} // namespace

std::vector<ButtonLook> slideToolLooks()
{
    const auto white = [](const char* pictogram) {
        return sign(pictogram, theme::OnGraphite);
    };
    return {
        tab("PointerBtnSkin", pointer()),
        tab("ArrowsToolCourseSkin", { white("lineArrows").faintIn(DisabledStates) }),
        tab("RoundFormCourseSkin", { white("circle") }),
        tab("SquareFormCourseSkin", { white("square") }),
        tab("TextToolCourseSkin", { white("keyboard") }),
        tab("EraseBtnCourseSkin", { white("eraser").faintIn(DisabledStates) }),
        flat("PostitToolTbSkin", "note", DisabledStates),
        flat("TextEditorToolTbSkin", "text", {}),
        openComment(),
    };
}

} // namespace engine::slides
