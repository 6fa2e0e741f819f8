#include "engine/slides/SlideToolLooks.h"

using namespace runtime;

namespace engine::slides {
namespace {

using enum ButtonState;

constexpr QSizeF Finger{ theme::Touch, theme::Touch };
constexpr ButtonStates Pressed = Down | UpAndSelected | OverAndSelected | DownAndSelected;

Layer ground(ButtonStates states, unsigned color, Filter bevel)
{
    bevel.kind = Filter::Kind::Bevel;
    return { .states = states, .fill = theme::rgb(color), .filters = { bevel } };
}

Layer sign(const QString& pictogram, ButtonStates states = AllStates, double alpha = 1)
{
    return { .states = states,
        .pictogram = pictogram,
        .fill = theme::OnGraphite,
        .place = { .size = { 24, 24 } },
        .alpha = alpha };
}

// A dark tab, pressed in while it is chosen.
ButtonLook tab(const QString& name, std::vector<Layer> picture)
{
    const Filter raised{ .blur = 2, .distance = 2, .angle = 45 };
    const Filter pressed{ .blur = 3, .distance = 3, .angle = 219 };
    ButtonLook look{ .name = "slides." + name,
        .layers = { ground(Up | DisabledStates, 0x4D4D4C, raised), ground(Over, 0x5E5D5D, raised),
            ground(Down | UpAndSelected, 0x5E5D5D, pressed), ground(OverAndSelected, 0x4D4D4C, pressed),
            ground(DownAndSelected, 0x383838, pressed) },
        .minimum = Finger };
    look.layers.insert(look.layers.end(), picture.begin(), picture.end());
    return look;
}

std::vector<Layer> faint(const QString& pictogram) // while it is disabled
{
    return { sign(pictogram, ~DisabledStates), sign(pictogram, DisabledStates, 0.3) };
}

std::vector<Layer> pointer()
{
    auto white = sign("pointer", Up | DisabledStates), hovered = white, pressed = white, grey = white;
    hovered.states = Over;
    hovered.filters = { { .blur = 4, .distance = 2 } };
    pressed.states = Pressed & ~ButtonStates(DownAndSelected);
    pressed.filters = { { .blur = 2, .distance = 1 } };
    grey.states = DownAndSelected;
    grey.fill = theme::rgb(0xCCCCCC);
    return { white, hovered, pressed, grey };
}

// For texts and notes: a flat button that sinks in while it is chosen.
ButtonLook flat(const QString& name, const QString& pictogram, ButtonStates dimmed)
{
    const Filter resting{ .blur = 4, .distance = 1, .angle = 45 };
    return { .name = "slides." + name,
        .layers
        = { ground(Up | DisabledStates | DownAndSelected, 0x4D4D4C, resting), ground(Over, 0x424242, resting),
            ground(Down, 0x333333, { .blur = 2, .distance = 2, .angle = 219 }),
            ground(UpAndSelected, 0x333333, { .blur = 4, .distance = 2, .angle = 219 }),
            ground(OverAndSelected, 0x333333, { .blur = 4, .distance = 1, .angle = 219 }),
            sign(pictogram, ~DisabledStates), sign(pictogram, DisabledStates, 0.3) },
        .minimum = Finger,
        .dimmed = dimmed };
}

// Points down while the comment is closed, and up to close it.
ButtonLook openComment()
{
    const auto arrow = [](ButtonStates states, const QString& pictogram) {
        return Layer{ .states = states,
            .pictogram = pictogram,
            .fill = theme::SecondaryText,
            .place = { .size = { 16, 16 } } };
    };
    constexpr double Side = 25;
    return { .name = "slides.OpenCommentBtnSkin",
        .layers = { arrow(~SelectedStates, "down"), arrow(SelectedStates, "up") },
        .minimum = { Side, Side },
        .touchMargin = (theme::Touch - Side) / 2 };
}

} // namespace

std::vector<ButtonLook> slideToolLooks()
{
    return {
        tab("PointerBtnSkin", pointer()),
        tab("ArrowsToolCourseSkin", faint("lineArrows")),
        tab("RoundFormCourseSkin", { sign("circle") }),
        tab("SquareFormCourseSkin", { sign("square") }),
        tab("TextToolCourseSkin", { sign("text") }),
        tab("EraseBtnCourseSkin", faint("eraser")),
        flat("PostitToolTbSkin", "note", DisabledStates),
        flat("TextEditorToolTbSkin", "text", {}),
        openComment(),
    };
}

} // namespace engine::slides
