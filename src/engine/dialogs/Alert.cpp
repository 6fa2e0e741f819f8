/*
 * Gives the engine's alerts their common look and behaviour. addAlertLooks() registers the button
 * looks and the sheet's skin by name, and the constructor calls it before it picks that skin. The
 * skin builds the sheet and its round button, and partAdded() connects the button once it is
 * there. Subclasses add their answers with addButton() and listen for the way the dialog closes.
 */
#include "engine/dialogs/Alert.h"

#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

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
    // At rest the light gradient, faint while disabled; under the pointer the dark one, and
    // pressed the same two dark colours in another direction.
    const auto light = plate(Fill::gradient(Light, LightEnd));
    return { .name = name,
        .layers = { light.in(~(OverStates | DownStates)).faintIn(DisabledStates),
            plate(Fill::gradient(Dark, DarkEnd)).in(OverStates),
            plate(Fill::gradient(Dark, DarkEnd, 270)).in(DownStates) },
        .labels = { { .weight = QFont::Bold } },
        .minimum = { 112, theme::Touch } };
}

// A white cross in a dark circle. Drawn in outlines, so that the pointer can lighten them.
ButtonLook round()
{
    const auto glow = [](double blur) {
        return Filters{ { .kind = Filter::Kind::Glow, .color = theme::rgb(0, 140), .blur = blur } };
    };
    const auto ring = disc(theme::Graphite).edged({ theme::Paper, 2 }).with(glow(3));
    const auto cross = sign("close", theme::Paper, 18);
    return { .name = "CloseRoundButtonSkin",
        .layers = { ring.in(~(OverStates | DownStates)), ring.edged({ theme::Hairline, 2 }).in(OverStates),
            ring.with(glow(6)).in(DownStates), cross.in(~OverStates),
            cross.filled(theme::Hairline).in(OverStates) },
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
        // Half of 32 is 16, so the button reaches 16 beyond the sheet at the right and at the top,
        // and its centre lies on the corner.
        close->wish({ .right = -CloseSize / 2, .top = -CloseSize / 2 });
    }
};

} // namespace

void addAlertLooks()
{
    // Each alert that is made comes through here, and so does the cover of an editor's export; the
    // names are registered the first time only.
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
    // The button comes from the skin, so it is connected when it is added. close() without an
    // argument doesn't commit, which CloseAlert reports as CANCEL.
    if (part == closeButton)
        closeButton->listen(pointer::Click, this, [this] { close(); });
}

} // namespace engine
