/*
 * Defines how the add-resource bar and the buttons of the two popups look, and registers those
 * looks by name. Each helper builds one button look from layers that are limited to certain button
 * states. The bar and both popups call addAdditionSkins() in their constructors, so the names are
 * known before a button asks for one. makePopupButton() then links a button's own name to its
 * look.
 */
#include "engine/viewer/additions/AdditionSkins.h"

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

const Filters SignShadow{ { .blur = 2, .distance = 1 } };

class AddResourceToolsBarSkin : public ToolShelf {
    void build() override
    {
        ToolShelf::build();
        // The first name must match a SkinPart of AddResourceToolsBar and the second a look
        // registered in addAdditionSkins().
        tool<Button>("fileButton", "FileButtonSkin", "Importer un fichier");
        tool<Button>("linkButton", "LinkButtonSkin", "Ajouter un lien");
        tool<ToggleButton>("recButton", "RecButtonSkin", "Enregistrer un son");
        tool<ToggleButton>("postitButton", "PostitButtonSkin")->show(false); // it has nothing to do
    }
};

// The post-it's plate is narrower at rest than in all other states.
ButtonLook postit()
{
    auto look = shelfButton({ .name = "PostitButtonSkin", .pictogram = "note", .signShadow = SignShadow });
    for (auto& layer : look.layers) {
        // Compares the whole set of states: a layer for Up alone becomes 46 wide, while one shared
        // by Up and another state gets 48.
        if (layer.isMultiplied)
            layer.place.size.setWidth(layer.states == Up ? 46 : 48);
    }
    return look;
}

ButtonLook save()
{
    // The two bevels give the press its depth: the sunk one is darker, with an alpha of 102
    // against 60, and has its angle set to 270.
    const Filter raised{ .kind = Filter::Kind::Bevel, .color = theme::rgb(0, 60), .blur = 2, .distance = 1 };
    const Filter sunk{
        .kind = Filter::Kind::Bevel, .color = theme::rgb(0, 102), .blur = 2, .distance = 1, .angle = 270
    };
    const auto green = plate(theme::rgb(0x2E8B43));
    // The states are split so that one plate shows at a time. Disabled shares the graphite plate
    // with Up, so it looks the same as at rest.
    return { .name = "SaveResourcePopupBtnSkin",
        .layers = { plate(theme::Graphite).with({ raised }).in(Up | Disabled),
            green.with({ raised }).in(Over), green.with({ sunk }).in(Down) },
        .labels = { { .color = theme::OnGraphite } },
        .minimum = theme::Finger };
}

ButtonLook cancel()
{
    // Disc and cross share a centre: the disc runs from 10 to 30 and the cross from 14 to 26, both
    // around 20. The label's left margin of 38 keeps the text clear of them.
    const auto ground = disc(Qt::black).placed(atLeft(10, 20)).faintIn(Disabled);
    const auto cross = sign("close", Qt::white).placed(atLeft(14, 12)).faintIn(Disabled);
    return { .name = "SaveResourceCancelBtnSkin",
        .layers = { plate(theme::Paper).edged({ theme::Hairline }), ground.in(Up | Disabled),
            ground.filled(Qt::white).in(Over | Down), cross.in(Up | Disabled),
            cross.filled(Qt::black).in(Over), cross.filled(Qt::black).with(SignShadow).in(Down) },
        .labels = { { .place = { .margins = { 38, 8, 12, 8 } } } },
        .minimum = theme::Finger };
}

ButtonLook check()
{
    return { .name = "CheckResourcePopupBtnSkin",
        .layers = { plate(theme::PaperHovered) },
        .labels = { {}, { .states = Over, .isUnderlined = true } },
        .minimum = theme::Finger };
}

} // namespace

void addAdditionSkins()
{
    // Several constructors call this, and each bar or popup may be the first, so everything is
    // registered together behind one guard.
    once([] {
        const auto tool = [](const char* name, const char* pictogram) {
            return shelfButton({ .name = name,
                .pictogram = pictogram,
                .signShadow = SignShadow,
                .disabled = Fill::gradient(theme::SecondaryText, theme::Graphite) });
        };
        looks::add({ tool("FileButtonSkin", "file"), tool("LinkButtonSkin", "web"),
            tool("RecButtonSkin", "microphone"), postit(), save(), cancel(), check() });
        skins::add<AddResourceToolsBarSkin>("AddResourceToolsBarSkin");
        // The key is the style class that AddResourceToolsBar returns from styleClasses(); this is
        // how the bar finds its skin.
        StyleSheet::shared().addDefaults({ { "AddResourceToolsBar", "AddResourceToolsBarSkin" } });
    });
}

std::shared_ptr<Button> makePopupButton(View& parent, const QString& name, const QString& label)
{
    static const std::map<QString, QString> looks{ { "saveBtn", "SaveResourcePopupBtnSkin" },
        { "cancelBtn", "SaveResourceCancelBtnSkin" }, { "checkBtn", "CheckResourcePopupBtnSkin" } };
    auto button = parent.make<Button>(label);
    button->setName(name);
    // at() throws std::out_of_range for a name that isn't in the map, so a new popup button needs
    // an entry there as well as a registered look.
    button->setSkinName(looks.at(name));
    return button;
}

} // namespace engine
