#include "runtime/components/DefaultSkins.h"

#include "runtime/components/Plate.h"
#include "runtime/components/ScrollBar.h"
#include "runtime/components/Skin.h"
#include "runtime/looks/ButtonLook.h"

namespace runtime {
namespace {

using enum ButtonState;

constexpr QSizeF Finger{ theme::Touch, theme::Touch };
const Place TickPlace{
    .size = { 24, 24 }, .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 8, 0, 0, 0 }
};

constexpr double ScrollBarWidth = 12;

ButtonLook scrollStep(const QString& name, const QString& pictogram)
{
    return { .name = name,
        .layers = { { .pictogram = pictogram, .fill = theme::SecondaryText },
            { .states = DownStates, .pictogram = pictogram, .fill = theme::Pressed } },
        .minimum = { ScrollBarWidth, ScrollBarWidth },
        .touchMargin = theme::Step / 2 };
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
        { .name = "CheckBox",
            .layers = { { .fill = theme::Paper,
                            .border = { theme::SecondaryText, 2 },
                            .corners = 4,
                            .place = TickPlace },
                { .states = SelectedStates, .fill = theme::Accent, .corners = 4, .place = TickPlace },
                { .states = SelectedStates,
                    .pictogram = "check",
                    .fill = theme::Paper,
                    .place = TickPlace } },
            .labels
            = { { .place = { .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 40, 8, 8, 8 } } } },
            .minimum = Finger,
            .isTinted = false },
        { .name = "ScrollTrack",
            .layers = { { .fill = theme::rgb(0x000000, 20), .corners = Round } },
            .minimum = { ScrollBarWidth, ScrollBarWidth } },
        { .name = "ScrollThumb",
            .layers = { { .fill = theme::rgb(0x999999), .corners = Round },
                { .states = OverStates | DownStates, .fill = theme::SecondaryText, .corners = Round } },
            .minimum = { ScrollBarWidth, ScrollBarWidth },
            .touchMargin = theme::Step },
        scrollStep("ScrollUp", "up"),
        scrollStep("ScrollDown", "down"),
        scrollStep("ScrollLeft", "previous"),
        scrollStep("ScrollRight", "next"),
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

class ScrollBarSkin : public Skin {
    void build() override
    {
        const bool isDown = dynamic_cast<ScrollBar&>(host()).orientation() == Qt::Vertical;
        setLayout(isDown ? column({ .gap = 4 }) : row({ .gap = 4 }));
        _less = part<Button>("decrementButton");
        _less->setSkinName(isDown ? "ScrollUp" : "ScrollLeft");
        auto track = part<Button>("track");
        track->setSkinName("ScrollTrack");
        track->fillParent();
        _more = part<Button>("incrementButton");
        _more->setSkinName(isDown ? "ScrollDown" : "ScrollRight");
        _thumb = part<Button>("thumb");
        _thumb->setSkinName("ScrollThumb");
    }
    void stateApplied() override
    {
        const bool isActive = !isIn("inactive");
        setAlpha(isIn("normal") ? 1 : 0.5);
        _thumb->setVisible(isActive);
        _less->setEnabled(isActive);
        _more->setEnabled(isActive);
    }

    std::shared_ptr<Button> _less, _more, _thumb;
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
    skins::add<ScrollBarSkin>("ScrollBarSkin");
    skins::add<TextInputSkin>("TextInputSkin");

    StyleSheet sheet;
    sheet.add({
        { "Button", "PlainButton" },
        { "Button.accent", "AccentButton" },
        { "Button.bar", "BarButton" },
        { "CheckBox", "CheckBox" },
        { "Container", "ContainerSkin" },
        { "List", "ListSkin" },
        { "ScrollBar", "ScrollBarSkin" },
        { "TextInput", "TextInputSkin" },
    });
    return sheet;
}

} // namespace runtime
