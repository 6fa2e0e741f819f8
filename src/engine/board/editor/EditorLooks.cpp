#include "engine/board/editor/EditorLooks.h"

#include "runtime/looks/ButtonLook.h"

using namespace runtime;

namespace engine {
namespace {

constexpr QColor Rest = theme::rgb(0x666666);
constexpr QColor Hovered = theme::rgb(0x999999);
constexpr QColor Selected = theme::rgb(0xFF9300);
constexpr QColor AlignSelected = theme::rgb(0xF79A25);
constexpr QColor SelectedShadow = theme::rgb(0x5D2409);
constexpr double DisabledAlpha = 0.6; // of the plate; the sign doesn't fade
constexpr QSizeF ToolSize{ 22, 22 };
constexpr double TouchMargin = 4;

constexpr Place Sign{ .margins = { 5, 5, 5, 5 } };

Layer sign(const QString& pictogram, ButtonStates states, QColor shadow)
{
    return { .states = states,
        .pictogram = pictogram,
        .fill = theme::Paper,
        .place = Sign,
        .filters = { { .color = shadow, .blur = 2, .distance = 1 } } };
}

std::vector<Layer> plates(QColor selected, double disabledAlpha)
{
    return {
        { .states = ~(SelectedStates | ButtonState::Over | ButtonState::Disabled),
            .fill = Rest,
            .corners = 4 },
        { .states = ButtonState::Over, .fill = Hovered, .corners = 4 },
        { .states = ButtonState::Disabled, .fill = Rest, .corners = 4, .alpha = disabledAlpha },
        { .states = SelectedStates & ~ButtonStates(ButtonState::DisabledAndSelected),
            .fill = selected,
            .corners = 4 },
        { .states = ButtonState::DisabledAndSelected,
            .fill = selected,
            .corners = 4,
            .alpha = disabledAlpha },
    };
}

ButtonLook tool(const QString& name, const QString& pictogram)
{
    ButtonLook look{ .name = name,
        .layers = plates(Selected, DisabledAlpha),
        .minimum = ToolSize,
        .dimmed = {},
        .touchMargin = TouchMargin };
    look.layers.push_back(sign(pictogram, AllStates & ~SelectedStates, theme::rgb(0)));
    look.layers.push_back(sign(pictogram, SelectedStates, SelectedShadow));
    return look;
}

// Its sign stands upright until it is on.
ButtonLook italicTool()
{
    auto look = tool("RichTextItalicButton", "italic");
    for (auto& layer : look.layers)
        layer.filters.clear();
    look.layers[look.layers.size() - 2].pictogram = "italicOff";
    return look;
}

ButtonLook closeTool()
{
    return { .name = "RichTextCloseButton",
        .layers = { { .fill = theme::Accent, .corners = Round },
            { .states = ButtonState::Over, .fill = Hovered, .corners = Round },
            { .pictogram = "check", .fill = theme::Paper, .place = Sign } },
        .minimum = ToolSize,
        .dimmed = {},
        .touchMargin = TouchMargin };
}

ButtonLook linkTool(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers = { { .states = ButtonState::Up, .fill = Rest, .corners = 4 },
            { .states = ButtonState::Over, .fill = Hovered, .corners = 4 },
            { .states = DownStates, .fill = theme::Pressed, .corners = 4 },
            { .states = DisabledStates, .fill = theme::GraphiteHovered, .corners = 4 },
            { .pictogram = pictogram, .fill = theme::Paper, .place = Sign } },
        .minimum = { 14, 14 },
        .dimmed = {},
        .touchMargin = TouchMargin };
}

// The alignments lie side by side, as one bar with round ends.
ButtonLook alignment(const QString& name, const QString& pictogram, const Corners& corners)
{
    ButtonLook look{
        .name = name, .layers = plates(AlignSelected, 1), .minimum = ToolSize, .touchMargin = TouchMargin
    };
    for (auto& layer : look.layers)
        layer.corners = corners;
    look.layers.push_back({ .pictogram = pictogram, .fill = theme::Paper, .place = Sign });
    return look;
}

// The font size, with an arrow that says that there is a list.
ButtonLook dropDown()
{
    const Place arrow{
        .size = { 12, 12 }, .align = Qt::AlignRight | Qt::AlignVCenter, .margins = { 0, 0, 8, 0 }
    };
    return { .name = "CusttomDropDownButton",
        .layers = { { .fill = Rest, .corners = 4 },
            { .states = ButtonState::Down, .fill = theme::rgb(0x444444), .corners = 4 },
            { .pictogram = "down", .fill = theme::Paper, .place = arrow } },
        .labels = { { .color = theme::Paper,
            .place = { .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 12, 4, 24, 4 } } } },
        .minimum = ToolSize,
        .touchMargin = TouchMargin };
}

// A tab over the special characters.
ButtonLook tab()
{
    const Filters shadow{ { .color = theme::rgb(0, 77), .blur = 2, .distance = 1 } };
    return { .name = "DravelleRichTextEditorTabBarButtonSkin",
        .layers = { { .fill = theme::GraphiteHovered, .corners = { 4, 4, 0, 0 } },
            { .states = SelectedStates,
                .fill = theme::Paper,
                .corners = { 4, 4, 0, 0 },
                .filters = shadow } },
        .labels = { { .color = theme::OnGraphite, .size = theme::SmallText },
            { .states = SelectedStates, .color = theme::Text, .size = theme::SmallText } },
        .minimum = { 40, 12 } };
}

ButtonLook colorSwatch()
{
    return { .name = "RichTextColorPicker",
        .layers = { { .fill = Rest, .corners = 4 },
            { .fill = Fill::ofButton(),
                .border = { theme::Paper, 2 },
                .corners = 3,
                .place = { .margins = { 4, 4, 4, 4 } } } },
        .minimum = { 25, 25 },
        .isTinted = false,
        .touchMargin = TouchMargin };
}

} // namespace

void addEditorLooks()
{
    once([] {
        looks::add({
            tool("RichTextBoldButton", "bold"),
            italicTool(),
            tool("RichTextUnderlineButton", "underline"),
            tool("RichTextDottedListButton", "list"),
            tool("RichTextLinkButton", "link"),
            tool("RichTextSpecialCharButton", "omega"),
            tool("RichTextDeleteButton", "remove"),
            closeTool(),
            linkTool("RichTextConfirmLinkButton", "check"),
            linkTool("RichTextDeleteLinkButton", "close"),
            alignment("RichTextAlignLeftButton", "alignLeft", { 4, 0, 0, 4 }),
            alignment("RichTextAlignCenterButton", "alignCenter", 0),
            alignment("RichTextAlignRightButton", "alignRight", 0),
            alignment("RichTextAlignJustifyButton", "alignJustify", { 0, 4, 4, 0 }),
            dropDown(),
            tab(),
            colorSwatch(),
        });
    });
}

} // namespace engine
