#include "engine/viewer/tools/BookToolsBarSkin.h"

#include "engine/viewer/tools/ShelfButton.h"
#include "engine/viewer/tools/ToolShelf.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/components/ToggleButton.h"

using namespace runtime;

namespace engine {
namespace {

using enum ButtonState;

class BookToolsBarSkin : public ToolShelf {
    void build() override
    {
        ToolShelf::build();
        tool<Button>("glossaryButton", "varoskin.GlossaryButtonSkin", "Glossaire");
        tool<Button>("calculatorButton", "varoskin.CalculatorButtonSkin", "Calculatrice");
        tool<ToggleButton>("captureBtn", "CaptureBtnSkin", "Capturer une zone");
        _maps = tool<Button>("mapsButton", "MapsButtonSkin");
        _lessons = tool<Button>("lessonButton", "LessonsButtonSkin");
        _lessons->show(false); // it has nothing to open yet
    }

    void stateApplied() override
    {
        _maps->setLabel(isIn("landscape") ? "Creéer une carte mentale" : "Carte mentale");
        _lessons->setLabel(isIn("landscape") ? "Creéer un cours" : "Cours");
    }

    std::shared_ptr<Button> _maps, _lessons;
};

// The same two buttons elsewhere: a sign without words.
std::vector<ButtonLook> loneButtons()
{
    const auto sign = [](const QString& pictogram, ButtonStates states, QColor color, Filters shadow = {},
                          double alpha = 1) {
        return Layer{ .states = states,
            .pictogram = pictogram,
            .fill = color,
            .place = { .size = { 24, 24 } },
            .alpha = alpha,
            .filters = std::move(shadow) };
    };
    const Layer ground{ .fill = theme::Graphite, .corners = theme::Corner };
    const Filters shadow{ { .blur = 2, .distance = 1 } };
    return {
        { .name = "skins.GlossaryButtonSkin",
            .layers = { ground, sign("glossary", Up, theme::OnGraphite),
                sign("glossary", Over, theme::Hairline), sign("glossary", Down, theme::Hairline, shadow),
                sign("glossary", Disabled, theme::OnGraphite, {}, 0.3) },
            .minimum = { theme::Touch, theme::Touch } },
        { .name = "skins.CalculatorButtonSkin",
            .layers = { ground, sign("calculator", Up, theme::OnGraphite),
                sign("calculator", Over | Disabled, theme::Hairline),
                sign("calculator", Down, theme::Hairline, shadow) },
            .minimum = { theme::Touch, theme::Touch },
            .isTinted = false },
    };
}

} // namespace

void addBookToolsSkins()
{
    once([] {
        const auto worn = Fill::gradient(theme::SecondaryText, theme::Graphite);
        looks::add({
            shelfButton({ .name = "varoskin.GlossaryButtonSkin", .pictogram = "glossary" }),
            shelfButton({ .name = "varoskin.CalculatorButtonSkin", .pictogram = "calculator" }),
            shelfButton({ .name = "MapsButtonSkin",
                .pictogram = "map",
                .disabled = worn,
                .hidesDisabledSign = true }),
            shelfButton({ .name = "LessonsButtonSkin", .pictogram = "lesson", .disabled = worn }),
            shelfButton({ .name = "CaptureBtnSkin", .pictogram = "capture", .disabled = worn }),
        });
        looks::add(loneButtons());
        skins::add<BookToolsBarSkin>("BookToolsBarSkin");
        StyleSheet::shared().addDefaults({ { "BookToolsBar", "BookToolsBarSkin" } });
    });
}

} // namespace engine
