#include "runtime/components/DefaultSkins.h"

#include "runtime/components/Plate.h"
#include "runtime/components/ScrollBar.h"
#include "runtime/components/Skin.h"
#include "runtime/looks/ButtonLook.h"

namespace runtime {
namespace {

using enum ButtonState;

constexpr QSizeF Finger{ theme::Touch, theme::Touch };

constexpr double ScrollBarWidth = 12;

// Track and thumb look the same under a finger.
ButtonLook scrollPart(const QString& name, QColor color)
{
    return { .name = name,
        .layers = { { .fill = color, .corners = Round } },
        .minimum = { ScrollBarWidth, ScrollBarWidth },
        .touchMargin = theme::Step };
}

// An arrow at the end of a horizontal bar. Dims with the bar alone.
ButtonLook scrollArrow(const QString& name, const QString& pictogram)
{
    const auto plate = [](ButtonStates states, Fill fill, double alpha = 1) {
        return Layer{ .states = states, .fill = std::move(fill), .corners = 3, .alpha = alpha };
    };
    const auto grey = [](unsigned top, unsigned bottom) {
        return Fill::gradient(theme::rgb(top), theme::rgb(bottom));
    };
    return { .name = name,
        .layers = { plate(Up | Disabled, grey(0xF5F5F5, 0xDDDDDD)), plate(Over, grey(0xCCCCCC, 0xB5B5B5)),
            plate(Down, grey(0xEEEEEE, 0xD5D5D5)), plate(Up | Disabled, theme::Paper, 0.3),
            plate(Over, theme::Paper, 0.1), plate(Down, theme::Selection, 0.7),
            { .border = { theme::Hairline }, .corners = 3 },
            { .pictogram = pictogram, .fill = grey(0x333333, 0x666666), .place = { .size = { 9, 9 } } } },
        .minimum = { 21, ScrollBarWidth },
        .dimmed = {},
        .touchMargin = theme::Step };
}

// A push button at the end of a vertical bar; what it does stands on its label.
ButtonLook scrollPush(const QString& name)
{
    constexpr double Corner = 3;
    const auto edge = [](ButtonStates states, QColor color, double inset) {
        return Layer{ .states = states,
            .border = { color },
            .corners = Corner,
            .place = { .margins = { inset, inset, inset, inset } } };
    };
    const auto fill = [](ButtonStates states, unsigned top, unsigned bottom) {
        return Layer{
            .states = states, .fill = Fill::gradient(theme::rgb(top), theme::rgb(bottom)), .corners = Corner
        };
    };
    return { .name = name,
        .layers = { fill(Up | Disabled, 0xF5F5F5, 0xDDDDDD), fill(Over, 0xDDDDDD, 0xC4C4C4),
            fill(Down, 0xB5B5B5, 0xA0A0A0), edge(Up | Disabled, theme::rgb(0xFFFFFF, 200), 1),
            edge(Over, theme::rgb(0xFFFFFF, 90), 1), edge(Down, theme::rgb(0x000000, 40), 1),
            edge(Up | Over | Disabled, theme::Hairline, 0), edge(Down, theme::SecondaryText, 0) },
        .labels = { { .size = 9, .place = {} } },
        .minimum = { ScrollBarWidth, 21 },
        .touchMargin = theme::Step };
}

// A glow under the mouse, a bevel under a finger. A box that is ticked is pressed and disabled in colours of
// its own.
ButtonLook checkBox()
{
    const Place box{
        .size = { 24, 24 }, .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 8, 0, 0, 0 }
    };
    const auto plate = [&](ButtonStates states, Fill fill, QColor edge, Filters filters = {}) {
        return Layer{ .states = states,
            .fill = std::move(fill),
            .border = { edge, 2 },
            .corners = 4,
            .place = box,
            .filters = std::move(filters) };
    };
    const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0xFF9C00, 140), .blur = 4 };
    const Filter bevel{ .kind = Filter::Kind::Bevel, .blur = 3, .distance = 1 };
    auto faint = plate(Disabled, theme::Paper, theme::SecondaryText);
    faint.alpha = 0.3;
    return { .name = "CheckBokSkin",
        .layers = { plate(Up, theme::Paper, theme::SecondaryText),
            plate(Over, theme::Paper, theme::SecondaryText, { glow }),
            plate(Down, theme::Paper, theme::SecondaryText, { bevel }), faint,
            plate(UpAndSelected, theme::Accent, theme::Accent),
            plate(OverAndSelected, theme::Accent, theme::Accent, { glow }),
            plate(DownAndSelected, theme::AccentPressed, theme::AccentPressed),
            plate(DisabledAndSelected, theme::SecondaryText, theme::SecondaryText),
            { .states = SelectedStates, .pictogram = "check", .fill = theme::Paper, .place = box } },
        .labels = { { .place = { .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 40, 8, 8, 8 } } } },
        .minimum = Finger,
        .isTinted = false };
}

std::vector<ButtonLook> buttonLooks()
{
    const Border hairline{ theme::Hairline };
    return {
        // A quiet button on paper.
        { .name = "PlainButton",
            .layers = { { .fill = theme::Paper, .border = hairline, .corners = theme::Corner },
                { .states = OverStates,
                    .fill = theme::PaperHovered,
                    .border = hairline,
                    .corners = theme::Corner },
                { .states = SelectedStates,
                    .fill = theme::Selection,
                    .border = hairline,
                    .corners = theme::Corner },
                { .states = DownStates, .fill = theme::Pressed, .corners = theme::Corner } },
            .labels = { {}, { .states = DownStates, .color = theme::Paper } },
            .minimum = Finger },
        // The one that a screen is about.
        { .name = "AccentButton",
            .layers = { { .fill = theme::Accent, .corners = theme::Corner },
                { .states = DownStates, .fill = theme::AccentPressed, .corners = theme::Corner } },
            .labels = { { .color = theme::Paper, .weight = QFont::Bold } },
            .minimum = Finger,
            .isTinted = false },
        // On a graphite bar.
        { .name = "BarButton",
            .layers = { { .states = OverStates, .fill = theme::GraphiteHovered, .corners = theme::Corner },
                { .states = SelectedStates, .fill = theme::GraphiteSelected, .corners = theme::Corner },
                { .states = DownStates, .fill = theme::Pressed, .corners = theme::Corner } },
            .labels = { { .color = theme::OnGraphite } },
            .minimum = Finger },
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
    void build() override
    {
        _plate = make<Plate>(theme::Paper, theme::Corner);
        _plate->fillParent();
        auto display = part<View>("textDisplay");
        display->wish({ .left = 12, .right = 12, .top = theme::Step, .bottom = theme::Step });
        wish({ .minHeight = theme::Touch });
    }
    void stateApplied() override
    {
        _plate->setBorder(isIn("focused") ? Border{ theme::Accent, 2 } : Border{ theme::Hairline });
    }

    std::shared_ptr<Plate> _plate;
};

class ListSkin : public Skin {
    void build() override { part<View>("dataGroup")->fillParent(); }
};

// A thumb on its track. Horizontal bars have an arrow at each end, vertical ones may have push buttons.
class ScrollBarSkin : public Skin {
public:
    enum class Ends { None, Arrows, PushButtons };

    explicit ScrollBarSkin(Ends ends)
        : _ends(ends)
    {
    }

private:
    void build() override
    {
        const bool isDown = dynamic_cast<ScrollBar&>(host()).orientation() == Qt::Vertical;
        setLayout(isDown ? column({ .gap = 4 }) : row({ .gap = 4 }));
        wish({ .minWidth = isDown ? 5 : 35, .minHeight = isDown ? 35 : ScrollBarWidth });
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
    looks::add(buttonLooks());
    skins::add<ContainerSkin>("ContainerSkin");
    skins::add<ListSkin>("ListSkin");
    const auto addScrollBar = [](const char* name, ScrollBarSkin::Ends ends) {
        skins::add(name, [ends] { return std::make_shared<ScrollBarSkin>(ends); });
    };
    addScrollBar("HScrollBarDefaultSkin", ScrollBarSkin::Ends::Arrows);
    addScrollBar("VScrollBarDefaultSkin", ScrollBarSkin::Ends::None);
    addScrollBar("AppVScrollBarDefaultSkin", ScrollBarSkin::Ends::PushButtons);
    skins::add<TextInputSkin>("TextInputSkin");

    StyleSheet sheet;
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
    });
    return sheet;
}

} // namespace runtime
