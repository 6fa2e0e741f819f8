/*
 * Composes the looks of the tool buttons out of layers, each with the button states in which it is
 * drawn, and registers them by name. The fixed looks are added together by addToolLooks; those for
 * thicknesses and opacities depend on a value, and drawn adds them when an item first needs one.
 * Several looks start from the result of onBar and edit its last layers, so the order of layers
 * there is part of what they rely on.
 */
#include "engine/board/tools/ToolLooks.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

constexpr double Inset = 2; // of plates
const Filter Shadow{ .color = theme::rgb(0, 150), .blur = 3, .distance = 1 };

// ---- The set "drawingtools": white signs on plates that say what state the tool is in

ButtonLook onPlate(const QString& name, const QString& pictogram)
{
    auto pressedShadow = Shadow;
    pressedShadow.strength = 0.74;
    // The base of all plates here. Each call on it gives an altered copy, so a state names only
    // what differs: chosen keeps the black edge and the inset, and changes fill and shadow.
    const auto dark = plate(theme::GraphiteHovered, 4).edged({ theme::rgb(0) }).inset(Inset);
    const auto chosen = dark.filled(theme::GraphiteSelected).with({ Shadow });
    return { .name = "drawingtools." + name,
        .layers = { dark.filled(theme::Graphite).edged({ theme::SecondaryText }).in(Up | DisabledStates),
            dark.in(Over), dark.with({ Shadow }).in(Down), chosen.in(UpAndSelected | OverAndSelected),
            dark.with({ pressedShadow }).in(DownAndSelected),
            sign(pictogram, theme::OnGraphite).faintIn(DisabledStates) },
        .labels = { { .color = theme::OnGraphite } },
        .minimum = theme::Finger };
}

// The cross is two bars, whose outlines answer the pointer.
ButtonLook close()
{
    ButtonLook look{ .name = "closeDrawingToolsBtnSkin",
        .layers = { plate(theme::Graphite, 4).inset(Inset) },
        .labels = { { .color = theme::OnGraphite } },
        .minimum = theme::Finger };
    // Each bar is 20 by 4, and turning one by 45 and the other by -45 degrees makes the cross. The
    // first layer takes whatever state is neither over nor down, so a bar is drawn in every state.
    for (const double rotation : { 45, -45 }) {
        const auto bar = plate(theme::OnGraphite, 0).placed({ .size = { 20, 4 } }).turned(rotation);
        look.layers.push_back(bar.edged({ theme::OnGraphite }).in(~(OverStates | DownStates)));
        look.layers.push_back(bar.edged({ theme::rgb(0xCCCCCC) }).in(OverStates));
        look.layers.push_back(bar.edged({ theme::rgb(0x999999) }).in(DownStates));
    }
    return look;
}

// ---- The set "varoskin": the bar itself darkens beneath what is pressed or chosen

ButtonLook onBar(const QString& name, const QString& pictogram)
{
    static constexpr auto Chosen = UpAndSelected | OverAndSelected | DownAndSelected;
    const auto shade = plate(Fill::gradient(theme::rgb(0), theme::rgb(0x333333)), 0).inset(Inset);
    auto multiplied = shade.faded(0.38);
    multiplied.isMultiplied = true;
    // A line one unit wide along one side, held in by the same Inset as the shade, and seen only
    // while the tool is chosen.
    const auto edge = [](Qt::Alignment side) {
        return plate(theme::OnGraphite, 0)
            .placed({ .size = { 1, 0 }, .align = side, .margins = { Inset, Inset, Inset, Inset } })
            .in(Chosen);
    };
    const auto glow = [](double blur, double strength) {
        return Filters{
            { .kind = Filter::Kind::Glow, .color = theme::rgb(0), .blur = blur, .strength = strength }
        };
    };
    const auto icon = sign(pictogram, theme::OnGraphite);
    // The last two layers are the sign without a shadow and the sign with one. The looks below
    // find them by position, with back, pop_back and size() - 2, so a layer added behind them
    // would make those edit the wrong one.
    return { .name = "varoskin." + name,
        .layers = { shade.filled(theme::OnGraphite).faded(0.01).in(Up),
            shade.filled(theme::rgb(0xFFFFFF, 40)).in(Over), multiplied.in(Down),
            shade.faded(0.3).in(DisabledStates),
            multiplied.with(glow(4, 1)).in(UpAndSelected | OverAndSelected),
            multiplied.faded(0.56).with(glow(2, 168)).in(DownAndSelected), edge(Qt::AlignLeft),
            edge(Qt::AlignRight), icon.in(Up | DisabledStates),
            icon.with({ Shadow }).in(Over | Down | Chosen) },
        .labels = { { .color = theme::OnGraphite } },
        .minimum = theme::Finger };
}

// Its sign greys while it is pressed, and casts no shadow then.
ButtonLook pointerOnBar()
{
    auto look = onBar("PointerBtnSkin", "pointer");
    // A reference into the list, good only until the list grows. The new layer is finished as a
    // temporary before push_back stores it, and the reference isn't used after that.
    auto& shaded = look.layers.back();
    // This state is taken from the shadowed sign and given to the grey one, else both would be
    // drawn over each other.
    shaded.states &= ~ButtonStates(DownAndSelected);
    look.layers.push_back(shaded.filled(theme::rgb(0xCCCCCC)).with({}).in(DownAndSelected));
    return look;
}

// For the player of lessons: the arrow steps aside while it is chosen.
ButtonLook pointerOfLessons()
{
    auto look = pointerOnBar();
    look.name = "lessons.PointerBtnSkin";
    // The list now ends with the plain sign, the shadowed one and the grey one that pointerOnBar
    // added, so the second from the end is the shadowed one.
    auto& shaded = look.layers[look.layers.size() - 2];
    // All three chosen states need the shift by 6. The grey layer covers DownAndSelected and is
    // simply moved; the shadowed one is split, with a moved copy for UpAndSelected and
    // OverAndSelected, while the original stays in place for Over and Down.
    const auto aside = shaded.place.movedBy(6, 0);
    look.layers.back().place = aside;
    const auto chosen = shaded.placed(aside).in(UpAndSelected | OverAndSelected);
    shaded.states = Over | Down;
    look.layers.push_back(chosen);
    return look;
}

// Casts no shadow, and fades while it is disabled.
ButtonLook pencilOfLessons()
{
    auto look = onBar("PencilBtnSkin", "pen");
    look.name = "lessons.PencilBtnSkin";
    // Drops the shadowed sign. What remains is the plain one, which onBar draws only in Up and the
    // disabled states, so it is widened to all states; otherwise the pen would vanish when pressed
    // or chosen.
    look.layers.pop_back();
    look.layers.back() = look.layers.back().in(AllStates).faintIn(DisabledStates);
    return look;
}

// Answers the pointer with another drawing in place of a shadow.
ButtonLook roundMaskOnBar()
{
    auto look = onBar("RoundShapeMaskBtnSkin", "roundMask");
    look.layers.pop_back();
    // Copies rather than references, because the loop below adds to the list they come from.
    auto white = look.layers.back(), grey = white.filled(theme::rgb(0xCCCCCC));
    look.layers.back().states = Up | UpAndSelected;
    // The sign is 26 in size under the pointer, and 22 and grey while pressed. The two disabled
    // states differ as well: grey when not selected, white and lower by 1 when selected.
    for (const auto& drawing : { white.sized(26).in(OverStates), grey.sized(22).in(DownStates),
             grey.in(Disabled), white.placed(white.place.movedBy(0, 1)).in(DisabledAndSelected) })
        look.layers.push_back(drawing);
    return look;
}

// ---- The toggles that open a bar of tools

ButtonLook pencilToggle()
{
    // One layer serves the resting and the disabled states, but it is faint in Disabled alone, so
    // a selected toggle keeps a full pen when it is disabled.
    const auto pen = sign("pen", theme::OnGraphite);
    const Filter far{ .blur = 6, .distance = 2 };
    return { .name = "PencilButtonSkin",
        .layers = { plate(theme::Graphite), pen.in(Up | UpAndSelected | DisabledStates).faintIn(Disabled),
            pen.filled(theme::rgb(0xCCCCCC)).with({ Shadow }).in(OverStates),
            pen.filled(theme::rgb(0x999999)).with({ Shadow, far }).in(DownStates) },
        .minimum = theme::Finger,
        .isTinted = false };
}

// There is no plate here to carry the state. Selection shows as a shadow in the Accent colour,
// under a white pen in UpAndSelected and under a grey one in the other selected states.
ButtonLook drawingToolsToggle()
{
    const auto pen = sign("pen", theme::OnGraphite), grey = pen.filled(theme::rgb(0xC4C4C4));
    const Filter pressed{ .color = theme::rgb(0, 200), .blur = 5, .distance = 2 };
    const Filter selected{ .kind = Filter::Kind::Shadow, .color = theme::Accent, .blur = 6, .strength = 2 };
    return { .name = "drawingToolsButtonSkin",
        .layers = { pen.in(Up | Disabled).faintIn(Disabled), grey.in(Over), grey.with({ pressed }).in(Down),
            pen.with({ selected }).in(UpAndSelected),
            grey.with({ selected }).in(SelectedStates & ~ButtonStates(UpAndSelected)) },
        .minimum = theme::Finger };
}

// ---- What the property bars offer

constexpr QSizeF ItemSize{ 40, 40 };
// Shared by the items for thickness, opacity and arrows; a colour has a backing of its own.
const Layer ItemPlate = plate(theme::PaperHovered, 4).inset(Inset);
const Filters ItemShadow{ { .blur = 3, .distance = 1 }, { .blur = 6, .distance = 2 } };

// One look does for all colours, since the top plate takes its fill from the button, and
// PropertyBar::setItems gives each toggle its colour. In an item of 40 the backing is 32 wide (40
// - 2 * 4) and the colour 24 (40 - 2 * 8), which leaves a rim of 4 to show the state.
ButtonLook colorItem()
{
    const auto backing = plate(theme::Hairline).inset(4), chosen = backing.filled(theme::rgb(0));
    return { .name = "ColorsButtonBarButtonSkin",
        .layers = { backing.in(Over | Disabled), backing.with(ItemShadow).in(Down),
            chosen.in(SelectedStates & ~ButtonStates(DownAndSelected)),
            chosen.with(ItemShadow).in(DownAndSelected),
            plate(Fill::ofButton(), 4).edged({ theme::Hairline }).inset(8) },
        .minimum = ItemSize,
        .dimmed = Disabled };
}

ButtonLook sizeItem(const QString& name, double thickness)
{
    // Limits the picture only, not the value: a thickness of 1 is drawn as 2, one of 12 as it is,
    // and one of 40 as 28, which still fits on the plate of 36.
    const auto side = std::clamp(thickness, 2.0, 28.0);
    return { .name = name,
        .layers = { ItemPlate, disc(theme::rgb(0xA0A0A0), side).in(~SelectedStates),
            disc(theme::rgb(0), side).in(SelectedStates) },
        .minimum = ItemSize,
        .dimmed = Disabled };
}

ButtonLook alphaItem(const QString& name, double alpha)
{
    const Filter shadow{ .blur = 4, .distance = 1 };
    const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0), .blur = 4, .strength = 2 };
    ButtonLook look{ .name = name, .layers = { ItemPlate }, .minimum = ItemSize, .dimmed = Disabled };
    // Adds two discs for some states: a base of 28 and on it the sample of 22, so a rim of 3 stays
    // visible. The parameter alpha hides that of the function, which lets the disabled call pass
    // 0.3 whatever the item stands for.
    const auto add = [&](ButtonStates states, QColor base, QColor sample, double alpha,
                         const Filters& filters = {}) {
        // True for the last call alone, which passes exactly this set; its base is faded to 0.3 *
        // 0.3 = 0.09, while the others pass 1.
        const bool isDisabled = states == DisabledStates;
        look.layers.push_back(disc(base, 28).faded(isDisabled ? 0.3 * 0.3 : 1).with(filters).in(states));
        look.layers.push_back(disc(sample, 22).faded(alpha).in(states));
    };
    constexpr auto White = theme::Paper, Grey = theme::rgb(0xD6D6D6);
    add(Up, White, theme::Accent, alpha);
    add(Over, Grey, theme::AccentPressed, alpha);
    add(Down, Grey, theme::AccentPressed, alpha, { shadow });
    add(UpAndSelected | OverAndSelected, White, theme::Accent, alpha, { glow });
    add(DownAndSelected, White, theme::Accent, alpha, { glow, shadow });
    add(DisabledStates, White, theme::Accent, 0.3);
    return look;
}

// Nothing in it depends on the value of an item, so the three arrows are registered up front,
// under the names that itemSkins::arrow returns.
ButtonLook arrowItem(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers = { ItemPlate, sign(pictogram, theme::rgb(0xA0A0A0), 28).in(~SelectedStates),
            sign(pictogram, theme::rgb(0), 28).in(SelectedStates) },
        .minimum = ItemSize };
}

// Each value has a look of its own, made when the first item shows it.
QString drawn(const QString& kind, double value, ButtonLook (*look)(const QString& name, double value))
{
    // The name is the kind followed by the number, so items of equal value share one look. It has
    // to be registered before the name is returned, as PropertyBar hands that straight to its
    // toggle.
    const auto name = kind + numberText(value);
    if (!looks::find(name))
        looks::add({ look(name, value) });
    return name;
}

} // namespace

// The same name as in colorItem; the value isn't needed, as the toggle itself carries the colour.
QString itemSkins::color(const Value&, int, int)
{
    return "ColorsButtonBarButtonSkin";
}

QString itemSkins::size(const Value& value, int, int)
{
    return drawn("SizesButtonBarButtonSkin", value.toNumber(), sizeItem);
}

QString itemSkins::alpha(const Value& value, int, int)
{
    return drawn("AlphasButtonBarButtonSkin", value.toNumber(), alphaItem);
}

// The first place comes before the last, so a single item gets "lineType01". Of two items the
// second gets "lineType03"; of five, the three in between all get "lineType02".
QString itemSkins::arrow(const Value&, int index, int count)
{
    return index == 0 ? "lineType01" : index < count - 1 ? "lineType02" : "lineType03";
}

void addToolLooks()
{
    // The looks for thickness and opacity are absent from this list, because drawn adds them
    // later.
    once([] {
        looks::add({
            onPlate("PointerBtnSkin", "pointer"),
            onPlate("PencilBtnSkin", "pen"),
            onPlate("MarkerBtnSkin", "marker"),
            onPlate("LineBtnSkin", "line"),
            onPlate("SquareShapeBtnSkin", "square"),
            onPlate("RoundShapeBtnSkin", "circle"),
            onPlate("TextBtnSkin", "text"),
            onPlate("PostitBtnSkin", "note"),
            onPlate("EraseBtnSkin", "eraser"),
            onPlate("deleteAllBtnSkin", "remove"),
            close(),

            pointerOnBar(),
            onBar("PencilBtnSkin", "pen"),
            onBar("MarkerBtnSkin", "marker"),
            onBar("LineBtnSkin", "line"),
            onBar("SquareShapeBtnSkin", "square"),
            onBar("RoundShapeBtnSkin", "circle"),
            onBar("SquareShapeMaskBtnSkin", "squareMask"),
            roundMaskOnBar(),
            onBar("TextBtnSkin", "text"),
            onBar("PostitBtnSkin", "note"),
            onBar("EraseBtnSkin", "eraser"),
            onBar("deleteAllBtnSkin", "remove"),

            pointerOfLessons(),
            pencilOfLessons(),

            pencilToggle(),
            drawingToolsToggle(),

            colorItem(),
            arrowItem("lineType01", "line"),
            arrowItem("lineType02", "lineArrow"),
            arrowItem("lineType03", "lineArrows"),
        });
    });
}

} // namespace engine
