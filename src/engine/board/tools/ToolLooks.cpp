#include "engine/board/tools/ToolLooks.h"

#include "runtime/looks/ButtonLook.h"

using namespace runtime;

namespace engine {
namespace {

using enum ButtonState;

constexpr QSizeF Finger{ theme::Touch, theme::Touch };
constexpr ButtonStates Enabled = AllStates & ~DisabledStates;
constexpr ButtonStates Chosen = SelectedStates & ~ButtonStates(DisabledAndSelected);
const Place Sign{ .size = { 24, 24 } };
const Place Plate{ .margins = { 2, 2, 2, 2 } };
const Filter Shadow{ .color = theme::rgb(0, 150), .blur = 3, .distance = 1 };

// ---- The set "drawingtools": white signs on plates that say what state the tool is in

Layer darkPlate(ButtonStates states, QColor fill, QColor outline, Filters shadow = {})
{
    return { .states = states,
        .fill = fill,
        .border = { outline },
        .corners = 4,
        .place = Plate,
        .filters = std::move(shadow) };
}

ButtonLook onPlate(const QString& name, const QString& pictogram)
{
    constexpr auto Resting = theme::rgb(0x666666), Black = theme::rgb(0);
    auto pressedShadow = Shadow;
    pressedShadow.strength = 0.74;
    return { .name = "drawingtools." + name,
        .layers = { darkPlate(Up | DisabledStates, theme::Graphite, Resting),
            darkPlate(Over, theme::GraphiteHovered, Black),
            darkPlate(Down, theme::GraphiteHovered, Black, { Shadow }),
            darkPlate(UpAndSelected | OverAndSelected, theme::GraphiteSelected, Black, { Shadow }),
            darkPlate(DownAndSelected, theme::GraphiteHovered, Black, { pressedShadow }),
            { .states = Enabled, .pictogram = pictogram, .fill = theme::OnGraphite, .place = Sign },
            { .states = DisabledStates,
                .pictogram = pictogram,
                .fill = theme::OnGraphite,
                .place = Sign,
                .alpha = 0.3 } },
        .labels = { { .color = theme::OnGraphite } },
        .minimum = Finger };
}

// The cross is two bars, whose outlines answer the pointer.
ButtonLook close()
{
    const auto bar = [](ButtonStates states, QColor outline, double rotation) {
        return Layer{ .states = states,
            .fill = theme::OnGraphite,
            .border = { outline },
            .place = { .size = { 20, 4 } },
            .rotation = rotation };
    };
    ButtonLook look{ .name = "closeDrawingToolsBtnSkin",
        .layers = { { .fill = theme::Graphite, .corners = 4, .place = Plate } },
        .labels = { { .color = theme::OnGraphite } },
        .minimum = Finger };
    for (const double rotation : { 45, -45 }) {
        look.layers.push_back(bar(AllStates & ~(OverStates | DownStates), theme::OnGraphite, rotation));
        look.layers.push_back(bar(OverStates, theme::rgb(0xCCCCCC), rotation));
        look.layers.push_back(bar(DownStates, theme::rgb(0x999999), rotation));
    }
    return look;
}

// ---- The set "varoskin": the bar itself darkens beneath what is pressed or chosen

ButtonLook onBar(const QString& name, const QString& pictogram)
{
    const auto shade = [](ButtonStates states, double alpha, bool isMultiplied, Filters glow = {}) {
        return Layer{ .states = states,
            .fill = Fill::gradient(theme::rgb(0), theme::rgb(0x333333)),
            .place = Plate,
            .alpha = alpha,
            .isMultiplied = isMultiplied,
            .filters = std::move(glow) };
    };
    const auto edge = [](Qt::Alignment side) {
        return Layer{ .states = Chosen,
            .fill = theme::OnGraphite,
            .place = { .size = { 1, 0 }, .align = side, .margins = Plate.margins } };
    };
    const auto glow = [](double blur, double strength) {
        return Filters{
            { .kind = Filter::Kind::Glow, .color = theme::rgb(0), .blur = blur, .strength = strength }
        };
    };
    return { .name = "varoskin." + name,
        .layers = { { .states = Up, .fill = theme::OnGraphite, .place = Plate, .alpha = 0.01 },
            { .states = Over, .fill = theme::rgb(0xFFFFFF, 40), .place = Plate }, shade(Down, 0.38, true),
            shade(DisabledStates, 0.3, false), shade(UpAndSelected | OverAndSelected, 0.38, true, glow(4, 1)),
            shade(DownAndSelected, 0.56, true, glow(2, 168)), edge(Qt::AlignLeft), edge(Qt::AlignRight),
            { .states = Up | DisabledStates,
                .pictogram = pictogram,
                .fill = theme::OnGraphite,
                .place = Sign },
            { .states = Enabled & ~ButtonStates(Up),
                .pictogram = pictogram,
                .fill = theme::OnGraphite,
                .place = Sign,
                .filters = { Shadow } } },
        .labels = { { .color = theme::OnGraphite } },
        .minimum = Finger };
}

// Its sign greys while it is pressed, and casts no shadow then.
ButtonLook pointerOnBar()
{
    auto look = onBar("PointerBtnSkin", "pointer");
    auto pressed = look.layers.back();
    look.layers.back().states &= ~ButtonStates(DownAndSelected);
    pressed.states = DownAndSelected;
    pressed.fill = theme::rgb(0xCCCCCC);
    pressed.filters = {};
    look.layers.push_back(pressed);
    return look;
}

// Answers the pointer with another drawing in place of a shadow.
ButtonLook roundMaskOnBar()
{
    auto look = onBar("RoundShapeMaskBtnSkin", "roundMask");
    look.layers.pop_back();
    look.layers.back().states = Up | UpAndSelected;
    const auto drawing = [&](ButtonStates states, QColor color, double side, double lower = 0) {
        look.layers.push_back({ .states = states,
            .pictogram = "roundMask",
            .fill = color,
            .place = Place{ .size = { side, side } }.movedBy(0, lower) });
    };
    drawing(Over | OverAndSelected, theme::OnGraphite, 26);
    drawing(Down | DownAndSelected, theme::rgb(0xCCCCCC), 22);
    drawing(Disabled, theme::rgb(0xCCCCCC), 24);
    drawing(DisabledAndSelected, theme::OnGraphite, 24, 1);
    return look;
}

// ---- The toggles that open a bar of tools

Layer pen(ButtonStates states, QColor color, Filters shadows = {}, double alpha = 1)
{
    return { .states = states,
        .pictogram = "pen",
        .fill = color,
        .place = Sign,
        .alpha = alpha,
        .filters = std::move(shadows) };
}

ButtonLook pencilToggle()
{
    const Filter far{ .blur = 6, .distance = 2 };
    return { .name = "PencilButtonSkin",
        .layers = { { .fill = theme::Graphite, .corners = theme::Corner },
            pen(Up | UpAndSelected | DisabledAndSelected, theme::OnGraphite),
            pen(OverStates, theme::rgb(0xCCCCCC), { Shadow }),
            pen(DownStates, theme::rgb(0x999999), { Shadow, far }),
            pen(Disabled, theme::OnGraphite, {}, 0.3) },
        .minimum = Finger,
        .isTinted = false };
}

ButtonLook drawingToolsToggle()
{
    constexpr auto Grey = theme::rgb(0xC4C4C4);
    const Filter pressed{ .color = theme::rgb(0, 200), .blur = 5, .distance = 2 };
    const Filter selected{ .kind = Filter::Kind::Shadow, .color = theme::Accent, .blur = 6, .strength = 2 };
    return { .name = "drawingToolsButtonSkin",
        .layers = { pen(Up, theme::OnGraphite), pen(Over, Grey), pen(Down, Grey, { pressed }),
            pen(Disabled, theme::OnGraphite, {}, 0.3), pen(UpAndSelected, theme::OnGraphite, { selected }),
            pen(SelectedStates & ~ButtonStates(UpAndSelected), Grey, { selected }) },
        .minimum = Finger };
}

// ---- What the property bars offer

constexpr QSizeF ItemSize{ 40, 40 };
const Filters ItemShadow{ { .blur = 3, .distance = 1 }, { .blur = 6, .distance = 2 } };

ButtonLook colorItem()
{
    const Place backing{ .margins = { 4, 4, 4, 4 } }, swatch{ .margins = { 8, 8, 8, 8 } };
    const auto plate = [&](ButtonStates states, QColor color, Filters shadows = {}) {
        return Layer{
            .states = states, .fill = color, .corners = 6, .place = backing, .filters = std::move(shadows)
        };
    };
    return { .name = "ColorsButtonBarButtonSkin",
        .layers = { plate(Over | Disabled, theme::Hairline), plate(Down, theme::Hairline, ItemShadow),
            plate(SelectedStates & ~ButtonStates(DownAndSelected), theme::rgb(0)),
            plate(DownAndSelected, theme::rgb(0), ItemShadow),
            { .fill = Fill::ofButton(), .border = { theme::Hairline }, .corners = 4, .place = swatch } },
        .minimum = ItemSize,
        .dimmed = Disabled };
}

ButtonLook sizeItem(const QString& name, double thickness)
{
    const auto side = std::clamp(thickness, 2.0, 28.0);
    const auto dot = [side](ButtonStates states, QColor color) {
        return Layer{
            .states = states, .fill = color, .corners = Round, .place = { .size = { side, side } }
        };
    };
    return { .name = name,
        .layers = { { .fill = theme::PaperHovered, .corners = 4, .place = Plate },
            dot(AllStates & ~SelectedStates, theme::rgb(0xA0A0A0)), dot(SelectedStates, theme::rgb(0)) },
        .minimum = ItemSize,
        .dimmed = Disabled };
}

ButtonLook alphaItem(const QString& name, double alpha)
{
    const Filter shadow{ .blur = 4, .distance = 1 };
    const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0), .blur = 4, .strength = 2 };
    ButtonLook look{ .name = name,
        .layers = { { .fill = theme::PaperHovered, .corners = 4, .place = Plate } },
        .minimum = ItemSize,
        .dimmed = Disabled };
    const auto add
        = [&](ButtonStates states, QColor base, QColor sample, double alpha, Filters filters = {}) {
              const bool isDisabled = states == DisabledStates;
              look.layers.push_back({ .states = states,
                  .fill = base,
                  .corners = Round,
                  .place = { .size = { 28, 28 } },
                  .alpha = isDisabled ? 0.3 * 0.3 : 1,
                  .filters = filters });
              look.layers.push_back({ .states = states,
                  .fill = sample,
                  .corners = Round,
                  .place = { .size = { 22, 22 } },
                  .alpha = alpha });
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

ButtonLook arrowItem(const QString& name, const QString& pictogram)
{
    const Place arrow{ .size = { 28, 28 } };
    return { .name = name,
        .layers = { { .fill = theme::PaperHovered, .corners = 4, .place = Plate },
            { .states = AllStates & ~SelectedStates,
                .pictogram = pictogram,
                .fill = theme::rgb(0xA0A0A0),
                .place = arrow },
            { .states = SelectedStates, .pictogram = pictogram, .fill = theme::rgb(0), .place = arrow } },
        .minimum = ItemSize };
}

// Each value has a look of its own, made when the first item shows it.
QString drawn(const QString& kind, double value, ButtonLook (*look)(const QString& name, double value))
{
    const auto name = kind + numberText(value);
    if (!looks::find(name))
        looks::add({ look(name, value) });
    return name;
}

} // namespace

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

QString itemSkins::arrow(const Value&, int index, int count)
{
    return index == 0 ? "lineType01" : index < count - 1 ? "lineType02" : "lineType03";
}

void addToolLooks()
{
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
