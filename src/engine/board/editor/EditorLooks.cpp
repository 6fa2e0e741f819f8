/*
 * Describes how the editor's buttons are drawn and registers that under the skin names which the
 * widgets pass to setSkinName(). A look is a stack of layers, each limited to certain button
 * states, with backgrounds first and the sign last so that it lies on top. Small functions build
 * the looks that share a pattern, and addEditorLooks() collects them. The names are the only tie
 * to the widgets, so a name must change in both places.
 */
#include "engine/board/editor/EditorLooks.h"

#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

constexpr QColor Rest = theme::rgb(0x666666);
constexpr QColor Hovered = theme::rgb(0x999999);
constexpr QColor Selected = theme::rgb(0xFF9300);
constexpr QColor AlignSelected = theme::rgb(0xF79A25);
constexpr QColor SelectedShadow = theme::rgb(0x5D2409);
constexpr double DisabledAlpha = 0.6; // of the plate; the sign doesn't fade
constexpr QSizeF ToolSize{ 22, 22 };
constexpr double TouchMargin = 4;

// Inside the minimum of 22 by 22, an inset of 5 on each side leaves 12 by 12 for the sign.
Layer toolSign(const QString& pictogram)
{
    return sign(pictogram, theme::Paper).inset(5);
}

// Returns five backgrounds: three for a button that is off (at rest or down, hovered, disabled)
// and two for one that is on (enabled, disabled). A selected button has no hover colour of its
// own. Callers append their signs after these.
std::vector<Layer> plates(QColor selected, double disabledAlpha, const Corners& corners = 4)
{
    const auto off = plate(Rest, corners), on = plate(selected, corners);
    return { off.in(Up | Down), off.filled(Hovered).in(Over), off.faded(disabledAlpha).in(Disabled),
        on.in(SelectedStates & ~DisabledStates), on.faded(disabledAlpha).in(DisabledAndSelected) };
}

ButtonLook tool(const QString& name, const QString& pictogram)
{
    ButtonLook look{ .name = name,
        .layers = plates(Selected, DisabledAlpha),
        .minimum = ToolSize,
        .dimmed = {},
        .touchMargin = TouchMargin };
    // One sign, added twice for opposite states, so that each can have a shadow that suits the
    // plate under it: black on grey, brown on orange. The one for the off state comes first, which
    // italicTool() relies on.
    const auto sign = toolSign(pictogram);
    look.layers.push_back(
        sign.in(~SelectedStates).with({ { .color = theme::rgb(0), .blur = 2, .distance = 1 } }));
    look.layers.push_back(
        sign.in(SelectedStates).with({ { .color = SelectedShadow, .blur = 2, .distance = 1 } }));
    return look;
}

// Its sign stands upright until it is on.
ButtonLook italicTool()
{
    auto look = tool("RichTextItalicButton", "italic");
    for (auto& layer : look.layers)
        layer.filters.clear();
    // tool() yields seven layers, five plates and two signs, so size() - 2 is index 5, the sign
    // for the off state. Another layer at the end of tool() would shift this.
    look.layers[look.layers.size() - 2].pictogram = "italicOff";
    return look;
}

ButtonLook closeTool()
{
    // The accent disc has no state and is there throughout; the grey one covers it while the
    // pointer is over the button. There is no selected form, as this button is not a toggle.
    return { .name = "RichTextCloseButton",
        .layers = { disc(theme::Accent), disc(Hovered).in(Over), toolSign("check") },
        .minimum = ToolSize,
        .dimmed = {},
        .touchMargin = TouchMargin };
}

ButtonLook linkTool(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers
        = { plate(Rest, 4).in(Up), plate(Hovered, 4).in(Over), plate(theme::Pressed, 4).in(DownStates),
            plate(theme::GraphiteHovered, 4).in(DisabledStates), toolSign(pictogram) },
        .minimum = { 14, 14 },
        .dimmed = {},
        .touchMargin = TouchMargin };
}

// The alignments lie side by side, as one bar with round ends.
ButtonLook alignment(const QString& name, const QString& pictogram, const Corners& corners)
{
    // The disabled alpha of 1 means that these plates don't fade by themselves. Unlike in tool(),
    // dimmed keeps its default here.
    ButtonLook look{ .name = name,
        .layers = plates(AlignSelected, 1, corners),
        .minimum = ToolSize,
        .touchMargin = TouchMargin };
    look.layers.push_back(toolSign(pictogram));
    return look;
}

// The font size, with an arrow that says that there is a list.
ButtonLook dropDown()
{
    // The arrow takes 12 and its margin 8, so 20 at the right edge. The label's right margin of 24
    // keeps the number 4 clear of it.
    const Place atRight{ .size = { 12, 12 }, .align = Qt::AlignRight, .margins = { 0, 0, 8, 0 } };
    // CustomDropDown asks for exactly this spelling.
    return { .name = "CusttomDropDownButton",
        .layers = { plate(Rest, 4), plate(0x444444, 4).in(Down), sign("down", theme::Paper).placed(atRight) },
        .labels = { { .color = theme::Paper,
            .place = { .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 12, 4, 24, 4 } } } },
        .minimum = ToolSize,
        .touchMargin = TouchMargin };
}

// A tab over the special characters.
ButtonLook tab()
{
    // Corners run clockwise from the top left, so this rounds the two upper ones and lets the tab
    // stand flat on the paper; { 4, 0, 0, 4 } rounds the left side.
    const Corners upper(4, 4, 0, 0);
    const Filters shadow{ { .color = theme::rgb(0, 77), .blur = 2, .distance = 1 } };
    return { .name = "DravelleRichTextEditorTabBarButtonSkin",
        .layers = { plate(theme::GraphiteHovered, upper),
            plate(theme::Paper, upper).in(SelectedStates).with(shadow) },
        .labels = { { .color = theme::OnGraphite, .size = theme::SmallText },
            { .states = SelectedStates, .color = theme::Text, .size = theme::SmallText } },
        .minimum = { 40, 12 } };
}

ButtonLook colorSwatch()
{
    // At the minimum of 25, the inset of 4 on each side leaves a swatch of 17 within the grey
    // plate.
    return { .name = "RichTextColorPicker",
        .layers = { plate(Rest, 4), plate(Fill::ofButton(), 3).edged({ theme::Paper, 2 }).inset(4) },
        .minimum = { 25, 25 },
        .isTinted = false,
        .touchMargin = TouchMargin };
}

} // namespace

void addEditorLooks()
{
    // The constructors of the editor, its drop-down, the link row and the symbol panel all call
    // this, so whichever is built first registers the looks and the others find them there.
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
