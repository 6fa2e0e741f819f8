/*
 * Defines the looks of the book tools bar and registers them. The bar's skin fills the row it
 * inherits from ToolShelf, giving each button a part name and the name of a look. Those looks are
 * registered further down and are joined to the buttons by these strings alone, so a name has to
 * change in both places.
 */
#include "engine/viewer/tools/BookToolsBarSkin.h"

#include "engine/viewer/tools/ShelfButton.h"
#include "engine/viewer/tools/ToolShelf.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/components/ToggleButton.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine {
namespace {

using enum ButtonState;

class BookToolsBarSkin : public ToolShelf {
    void build() override
    {
        // Creates the row that tool() adds to, so it must run before the first tool.
        ToolShelf::build();
        // The part names here repeat the strings BookToolsBar gives its SkinPart members, through
        // which its click listeners are attached.
        tool<Button>("glossaryButton", "varoskin.GlossaryButtonSkin", "Glossaire");
        tool<Button>("calculatorButton", "varoskin.CalculatorButtonSkin", "Calculatrice");
        tool<ToggleButton>("captureBtn", "CaptureBtnSkin", "Capturer une zone");
        _maps = tool<Button>("mapsButton", "MapsButtonSkin");
        _lessons = tool<Button>("lessonButton", "LessonsButtonSkin");
    }

    void stateApplied() override
    {
        // These two buttons are built without a label and get it here, the longer one in
        // landscape. The state name must match what BookToolsBar::skinState() returns.
        _maps->setLabel(isIn("landscape") ? "Creéer une carte mentale" : "Carte mentale");
        _lessons->setLabel(isIn("landscape") ? "Creéer un cours" : "Cours");
    }

    std::shared_ptr<Button> _maps, _lessons;
};

// The same two buttons elsewhere: a sign without words.
std::vector<ButtonLook> loneButtons()
{
    const Filters shadow{ { .blur = 2, .distance = 1 } };
    const auto glossary = sign("glossary", theme::OnGraphite),
               calculator = sign("calculator", theme::OnGraphite);
    // The two signs differ when disabled: the glossary keeps its resting sign, made faint, while
    // the calculator takes the Hairline fill it also has under the pointer.
    return {
        { .name = "skins.GlossaryButtonSkin",
            .layers = { plate(theme::Graphite), glossary.in(Up | Disabled).faintIn(Disabled),
                glossary.filled(theme::Hairline).in(Over),
                glossary.filled(theme::Hairline).with(shadow).in(Down) },
            .minimum = theme::Finger },
        { .name = "skins.CalculatorButtonSkin",
            .layers = { plate(theme::Graphite), calculator.in(Up),
                calculator.filled(theme::Hairline).in(Over | Disabled),
                calculator.filled(theme::Hairline).with(shadow).in(Down) },
            .minimum = theme::Finger,
            .isTinted = false },
    };
}

} // namespace

void addBookToolsSkins()
{
    once([] {
        // Used by three of the five shelf looks. Glossary and calculator leave their disabled fill
        // empty, for which shelfButton() falls back to theme::Paper.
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
        // The key is the class that BookToolsBar::styleClasses() returns, the value the skin name
        // registered just above.
        StyleSheet::shared().addDefaults({ { "BookToolsBar", "BookToolsBarSkin" } });
    });
}

} // namespace engine
