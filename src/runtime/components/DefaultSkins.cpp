/*
 * Gives the runtime's own components their looks. defaultStyleSheet() first registers button looks
 * and skins under names, then returns a sheet that maps component styles to those names, so a name
 * has to be spelled alike in both places. Buttons are plain data, layers and labels chosen by
 * state; the other components get Skin classes that make their parts in build() and, where they
 * have states, adjust them in stateApplied(). ScrollBarSkin joins both kinds: it dresses the
 * buttons it makes with looks registered here.
 */
#include "runtime/components/DefaultSkins.h"

#include "runtime/components/Plate.h"
#include "runtime/components/ScrollBar.h"
#include "runtime/components/Skin.h"
#include "runtime/looks/CommonLooks.h"

namespace runtime {
namespace {

using enum ButtonState;
using looks::disc, looks::plate, looks::sign;

// The least height of a horizontal bar, and the least size across a bar of either direction for
// its track, thumb and end buttons.
constexpr double ScrollBarWidth = 12;

// Track and thumb look the same under a finger.
ButtonLook scrollPart(const QString& name, QColor color)
{
    return { .name = name,
        .layers = { disc(color) },
        .minimum = { ScrollBarWidth, ScrollBarWidth },
        .touchMargin = theme::Step };
}

// An arrow at the end of a horizontal bar. Dims with the bar alone.
ButtonLook scrollArrow(const QString& name, const QString& pictogram)
{
    const auto grey = [](unsigned top, unsigned bottom) {
        return plate(Fill::gradient(theme::rgb(top), theme::rgb(bottom)), 3);
    };
    const auto white = plate(theme::Paper, 3);
    // Layers lie over one another in this order, so the sign comes last. The disabled arrow is
    // drawn like the idle one, and dimmed is empty: ScrollBarSkin already sets an inactive bar to
    // half alpha as a whole, and dimming here would fade its arrows twice.
    return { .name = name,
        .layers = { grey(0xF5F5F5, 0xDDDDDD).in(Up | Disabled), grey(0xCCCCCC, 0xB5B5B5).in(Over),
            grey(0xEEEEEE, 0xD5D5D5).in(Down), white.faded(0.3).in(Up | Disabled), white.faded(0.1).in(Over),
            plate(theme::Selection, 3).faded(0.7).in(Down), plate({}, 3).edged({ theme::Hairline }),
            sign(pictogram, Fill::gradient(theme::rgb(0x333333), theme::rgb(0x666666)), 9) },
        .minimum = { 21, ScrollBarWidth },
        .dimmed = {},
        .touchMargin = theme::Step };
}

// A push button at the end of a vertical bar; what it does stands on its label.
ButtonLook scrollPush(const QString& name)
{
    const auto grey = [](unsigned top, unsigned bottom) {
        return plate(Fill::gradient(theme::rgb(top), theme::rgb(bottom)), 3);
    };
    const auto edge = [](QColor color) {
        return plate({}, 3).edged({ color });
    };
    // The inner line, inset by 1 to lie within the outer edge, is light while the button is up or
    // hovered and dark while it is pressed; with the darker gradient this makes the button look
    // pushed in.
    return { .name = name,
        .layers = { grey(0xF5F5F5, 0xDDDDDD).in(Up | Disabled), grey(0xDDDDDD, 0xC4C4C4).in(Over),
            grey(0xB5B5B5, 0xA0A0A0).in(Down), edge(theme::rgb(0xFFFFFF, 200)).inset(1).in(Up | Disabled),
            edge(theme::rgb(0xFFFFFF, 90)).inset(1).in(Over), edge(theme::rgb(0, 40)).inset(1).in(Down),
            edge(theme::Hairline).in(Up | Over | Disabled), edge(theme::SecondaryText).in(Down) },
        .labels = { { .size = 9, .place = {} } },
        .minimum = { ScrollBarWidth, 21 },
        .touchMargin = theme::Step };
}

// A glow under the mouse, a bevel under a finger. A box that is ticked is pressed and disabled in colours of
// its own.
ButtonLook checkBox()
{
    const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0xFF9C00, 140), .blur = 4 };
    const Filter bevel{ .kind = Filter::Kind::Bevel, .blur = 3, .distance = 1 };
    const auto box = [](QColor fill, QColor edge) {
        return plate(fill, 4).edged({ edge, 2 }).placed(looks::atLeft(theme::Step));
    };
    const auto open = box(theme::Paper, theme::SecondaryText), ticked = box(theme::Accent, theme::Accent);
    // Each of the eight states named here gets exactly one box, so no two boxes lie on each other;
    // the check sign is shared by the selected ones and comes last, to stand on the filled box.
    return { .name = "CheckBokSkin",
        .layers = { open.in(Up | Disabled).faintIn(Disabled), open.with({ glow }).in(Over),
            open.with({ bevel }).in(Down), ticked.in(UpAndSelected),
            ticked.with({ glow }).in(OverAndSelected),
            box(theme::AccentPressed, theme::AccentPressed).in(DownAndSelected),
            box(theme::SecondaryText, theme::SecondaryText).in(DisabledAndSelected),
            sign("check", theme::Paper).placed(looks::atLeft(theme::Step)).in(SelectedStates) },
        .labels = { { .place = looks::afterSign(40, 8) } },
        .minimum = theme::Finger,
        .isTinted = false };
}

// ScrollBarSkin names its looks directly, so the style sheet has no entry for them.
// TransparentButtonSkin and ButtonSkin have none there either: a button gets them when it is given
// the name.
std::vector<ButtonLook> buttonLooks()
{
    // Without in() the sheet shows in every state, and the colours for hovering, selection and a
    // press are laid over it.
    const auto sheet = plate(theme::Paper).edged({ theme::Hairline });
    return {
        // A quiet button on paper.
        { .name = "PlainButton",
            .layers = { sheet, sheet.filled(theme::PaperHovered).in(OverStates),
                sheet.filled(theme::Selection).in(SelectedStates), plate(theme::Pressed).in(DownStates) },
            .labels = { {}, { .states = DownStates, .color = theme::Paper } },
            .minimum = theme::Finger },
        // The one that a screen is about.
        { .name = "AccentButton",
            .layers = { plate(theme::Accent), plate(theme::AccentPressed).in(DownStates) },
            .labels = { { .color = theme::Paper, .weight = QFont::Bold } },
            .minimum = theme::Finger,
            .isTinted = false },
        // On a graphite bar.
        { .name = "BarButton",
            .layers = { plate(theme::GraphiteHovered).in(OverStates),
                plate(theme::GraphiteSelected).in(SelectedStates), plate(theme::Pressed).in(DownStates) },
            .labels = { { .color = theme::OnGraphite } },
            .minimum = theme::Finger },
        // Nothing but their label; the first kind looks the same when it is disabled.
        { .name = "TransparentButtonSkin", .labels = { {} }, .dimmed = {} },
        { .name = "ButtonSkin", .labels = { {} } },
        checkBox(),
        scrollPart("ScrollBarTrackSkin", theme::rgb(0x000000, 20)),
        scrollPart("ScrollBarThumbSkin", theme::rgb(0xAAAAAA)),
        scrollArrow("ScrollBarLeftButtonSkin", "previous"),
        scrollArrow("ScrollBarRightButtonSkin", "next"),
        scrollPush("ScrollBarStepButtonSkin"),
    };
}

// A white box with a hairline, which takes the accent colour while its text is edited.
class TextInputSkin : public Skin {
public:
    // Its plate may be lower than what answers a finger.
    explicit TextInputSkin(double margin = 0)
        : _margin(margin)
    {
    }

private:
    void build() override
    {
        make<Plate>()->fillParent(); // hears the finger beside the other one
        _plate = make<Plate>(theme::Paper, theme::Corner);
        // With a margin of 4 this plate is 8 lower than the skin, while the clear one beneath it
        // still fills the whole height.
        _plate->wish({ .left = 0, .right = 0, .top = _margin, .bottom = _margin });
        auto display = part<View>("textDisplay");
        // Counted from the visible plate, so the text keeps the same distance to the border
        // whatever the margin is.
        const auto inset = _margin + theme::Step;
        display->wish({ .left = 12, .right = 12, .top = inset, .bottom = inset });
        wish({ .minHeight = theme::Touch });
    }
    void stateApplied() override
    {
        // EditableText::skinState() reports "focused" only for an enabled field. Every other
        // state, "disabled" included, gets the hairline back.
        _plate->setBorder(isIn("focused") ? Border{ theme::Accent, 2 } : Border{ theme::Hairline });
    }

    const double _margin;
    std::shared_ptr<Plate> _plate;
};

class ListSkin : public Skin {
    void build() override { part<View>("dataGroup")->fillParent(); }
};

// A thumb on its track. Horizontal bars have an arrow at each end, vertical ones may have push buttons.
class ScrollBarSkin : public Skin {
public:
    // Decides which parts exist: with None the bar has neither a decrementButton nor an
    // incrementButton, and _steps stays empty.
    enum class Ends { None, Arrows, PushButtons };

    explicit ScrollBarSkin(Ends ends)
        : _ends(ends)
    {
    }

private:
    void build() override
    {
        // Read once, when the skin is built. A host that isn't a ScrollBar makes the cast throw
        // std::bad_cast.
        const bool isDown = dynamic_cast<ScrollBar&>(host()).orientation() == Qt::Vertical;
        setLayout(isDown ? column({ .gap = 4 }) : row({ .gap = 4 }));
        wish({ .minWidth = isDown ? 5 : 35, .minHeight = isDown ? 35 : ScrollBarWidth });
        // The row or column follows the order in which parts are made, so the track has to come
        // between the two ends.
        addEnd("decrementButton", "ScrollBarLeftButtonSkin", "▴");
        auto track = part<Button>("track");
        track->setSkinName("ScrollBarTrackSkin");
        track->fillParent();
        addEnd("incrementButton", "ScrollBarRightButtonSkin", "▾");
        _thumb = part<Button>("thumb");
        _thumb->setSkinName("ScrollBarThumbSkin");
    }
    void addEnd(const char* name, const char* arrow, const char* label)
    {
        // Returns before part() is called, so that the bar never hears of a button it doesn't
        // have. Of the other two arguments, arrow counts for Arrows alone and label for
        // PushButtons alone.
        if (_ends == Ends::None)
            return;
        auto button = part<Button>(name);
        if (_ends == Ends::Arrows) {
            button->setSkinName(arrow);
        } else {
            button->setSkinName("ScrollBarStepButtonSkin");
            button->setLabel(label);
        }
        _steps.push_back(button);
    }
    void stateApplied() override
    {
        // Two separate questions: "inactive" hides the thumb and disables the end buttons, while
        // any state but "normal" halves the alpha. A state such as "disabled" therefore fades the
        // bar but leaves its thumb in place.
        const bool isActive = !isIn("inactive");
        setAlpha(isIn("normal") ? 1 : 0.5);
        _thumb->setVisible(isActive);
        for (const auto& step : _steps)
            step->setEnabled(isActive);
    }

    Ends _ends;
    std::vector<std::shared_ptr<Button>> _steps;
    std::shared_ptr<Button> _thumb;
};

class ContainerSkin : public Skin {
    void build() override { part<View>("contentGroup")->fillParent(); }
};

} // namespace

StyleSheet defaultStyleSheet()
{
    // Besides returning the sheet, the call fills the registries of looks and skins; until it has
    // run, the names below lead to nothing from here.
    looks::add(buttonLooks());
    skins::add<ContainerSkin>("ContainerSkin");
    skins::add<ListSkin>("ListSkin");
    const auto addScrollBar = [](const char* name, ScrollBarSkin::Ends ends) {
        // The factory runs later, when a bar needs its skin, so it keeps its own copy of ends.
        skins::add(name, [ends] { return std::make_shared<ScrollBarSkin>(ends); });
    };
    addScrollBar("HScrollBarDefaultSkin", ScrollBarSkin::Ends::Arrows);
    addScrollBar("VScrollBarDefaultSkin", ScrollBarSkin::Ends::None);
    addScrollBar("AppVScrollBarDefaultSkin", ScrollBarSkin::Ends::PushButtons);
    skins::add<TextInputSkin>("TextInputSkin");
    skins::add("BarTextInputSkin", [] { return std::make_shared<TextInputSkin>(4); });

    StyleSheet sheet;
    // What follows the dot is a style name: a "VScrollBar" gets a bare track and thumb,
    // "VScrollBar.stepped" the skin with push buttons.
    sheet.addDefaults({
        { "Button", "PlainButton" },
        { "Button.accent", "AccentButton" },
        { "Button.bar", "BarButton" },
        { "CheckBox", "CheckBokSkin" },
        { "Container", "ContainerSkin" },
        { "List", "ListSkin" },
        { "HScrollBar", "HScrollBarDefaultSkin" },
        { "VScrollBar", "VScrollBarDefaultSkin" },
        { "VScrollBar.stepped", "AppVScrollBarDefaultSkin" },
        { "TextInput", "TextInputSkin" },
        { "TextInput.bar", "BarTextInputSkin" },
    });
    return sheet;
}

} // namespace runtime
