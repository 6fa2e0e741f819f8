#include "engine/dialogs/Alert.h"

#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"

using namespace runtime;

namespace engine {
namespace {

constexpr double Width = 400;
constexpr double CloseSize = 32;
constexpr QColor Light = theme::rgb(0xE3E3E2);
constexpr QColor LightEnd = theme::rgb(0xB2B3B3);
constexpr QColor Dark = theme::rgb(0xD1D1CB);
constexpr QColor DarkEnd = theme::rgb(0x898C8C);

ButtonLook labelled(const QString& name)
{
    const auto plate = [](ButtonStates states, const Fill& fill, double alpha = 1) {
        return Layer{ .states = states, .fill = fill, .corners = theme::Corner, .alpha = alpha };
    };
    return { .name = name,
        .layers = { plate(ButtonState::Up, Fill::gradient(Light, LightEnd)),
            plate(OverStates, Fill::gradient(Dark, DarkEnd)),
            plate(DownStates, Fill::gradient(Dark, DarkEnd, 270)),
            plate(DisabledStates, Fill::gradient(Light, LightEnd), 0.3) },
        .labels = { { .weight = QFont::Bold } },
        .minimum = { 112, theme::Touch } };
}

// A white cross in a dark circle. Drawn in outlines, so that the pointer can lighten them.
ButtonLook round()
{
    const auto ring = [](ButtonStates states, QColor color, double glow) {
        const Filter halo{ .kind = Filter::Kind::Glow, .color = theme::rgb(0, 140), .blur = glow };
        return Layer{ .states = states,
            .fill = theme::Graphite,
            .border = { color, 2 },
            .corners = Round,
            .filters = { halo } };
    };
    const auto cross = [](ButtonStates states, QColor color) {
        return Layer{
            .states = states, .pictogram = "close", .fill = color, .place = { .size = { 18, 18 } }
        };
    };
    const auto resting = AllStates & ~OverStates;
    return { .name = "CloseRoundButtonSkin",
        .layers = { ring(resting & ~DownStates, theme::Paper, 3), ring(OverStates, theme::Hairline, 3),
            ring(DownStates, theme::Paper, 6), cross(resting, theme::Paper),
            cross(OverStates, theme::Hairline) },
        .minimum = { CloseSize, CloseSize },
        .touchMargin = 10 };
}

class AlertSkin : public Skin {
    void build() override
    {
        make<Plate>(theme::Paper, theme::Corner)->fillParent();
        part<View>("contentGroup")
            ->wish({ .left = theme::Margin,
                .right = theme::Margin,
                .top = theme::Margin,
                .bottom = theme::Margin });
        auto close = part<Button>("closeButton");
        close->setSkinName("CloseRoundButtonSkin");
        close->wish({ .right = -CloseSize / 2, .top = -CloseSize / 2 });
    }
};

} // namespace

void addAlertLooks()
{
    once([] {
        looks::add({ labelled("CloseAlertButtonSkin"), labelled("AlertButtonSkin"), round() });
        skins::add<AlertSkin>("AlertSkin");
    });
}

Alert::Alert(const QString& text)
    : Dialog(QString(), text)
{
    addAlertLooks();
    setSkinName("AlertSkin");
    textLabel().setTextSize(theme::HeadingText);
    wish({ .width = Width });
}

Button& Alert::addButton(const QString& name, const QString& label)
{
    auto button = buttons().make<Button>(label);
    button->setName(name);
    button->setSkinName("AlertButtonSkin");
    return *button;
}

void Alert::partAdded(const PartSlot& part)
{
    Dialog::partAdded(part);
    if (part == closeButton)
        closeButton->listen(pointer::Click, this, [this] { close(); });
}

} // namespace engine
