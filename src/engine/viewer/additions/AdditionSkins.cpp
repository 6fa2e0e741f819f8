#include "engine/viewer/additions/AdditionSkins.h"

#include "engine/viewer/tools/ShelfButton.h"
#include "engine/viewer/tools/ToolShelf.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/components/ToggleButton.h"

using namespace runtime;

namespace engine {
namespace {

using enum ButtonState;

const Filters SignShadow{ { .blur = 2, .distance = 1 } };

class AddResourceToolsBarSkin : public ToolShelf {
    void build() override
    {
        ToolShelf::build();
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
        if (layer.isMultiplied)
            layer.place.size.setWidth(layer.states == Up ? 46 : 48);
    }
    return look;
}

ButtonLook save()
{
    const auto plate = [](ButtonStates states, QColor color, const Filter& bevel) {
        return Layer{ .states = states, .fill = color, .corners = theme::Corner, .filters = { bevel } };
    };
    const Filter raised{
        .kind = Filter::Kind::Bevel, .color = theme::rgb(0x000000, 60), .blur = 2, .distance = 1
    };
    const Filter sunk{ .kind = Filter::Kind::Bevel,
        .color = theme::rgb(0x000000, 102),
        .blur = 2,
        .distance = 1,
        .angle = 270 };
    const auto green = theme::rgb(0x2E8B43);
    return { .name = "SaveResourcePopupBtnSkin",
        .layers = { plate(Up | Disabled, theme::Graphite, raised), plate(Over, green, raised),
            plate(Down, green, sunk) },
        .labels = { { .color = theme::OnGraphite } },
        .minimum = { theme::Touch, theme::Touch } };
}

ButtonLook cancel()
{
    const Place disc{
        .size = { 20, 20 }, .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 10, 0, 0, 0 }
    };
    const Place cross{
        .size = { 12, 12 }, .align = Qt::AlignLeft | Qt::AlignVCenter, .margins = { 14, 0, 0, 0 }
    };
    const auto sign
        = [&](ButtonStates states, Fill ground, Fill strokes, Filters shadow = {}, double alpha = 1) {
              return std::vector<Layer>{
                  { .states = states, .fill = ground, .corners = Round, .place = disc, .alpha = alpha },
                  { .states = states,
                      .pictogram = "close",
                      .fill = strokes,
                      .place = cross,
                      .alpha = alpha,
                      .filters = shadow },
              };
          };
    ButtonLook look{ .name = "SaveResourceCancelBtnSkin",
        .layers = { { .fill = theme::Paper, .border = { theme::Hairline }, .corners = theme::Corner } },
        .labels = { { .place = { .margins = { 38, 8, 12, 8 } } } },
        .minimum = { theme::Touch, theme::Touch } };
    for (const auto& layers : { sign(Up, Qt::black, Qt::white), sign(Over, Qt::white, Qt::black),
             sign(Down, Qt::white, Qt::black, SignShadow), sign(Disabled, Qt::black, Qt::white, {}, 0.3) })
        look.layers.insert(look.layers.end(), layers.begin(), layers.end());
    return look;
}

ButtonLook check()
{
    return { .name = "CheckResourcePopupBtnSkin",
        .layers = { { .fill = theme::PaperHovered, .corners = theme::Corner } },
        .labels = { {}, { .states = Over, .isUnderlined = true } },
        .minimum = { theme::Touch, theme::Touch } };
}

} // namespace

void addAdditionSkins()
{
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
        StyleSheet::shared().addDefaults({ { "AddResourceToolsBar", "AddResourceToolsBarSkin" } });
    });
}

std::shared_ptr<Button> makePopupButton(View& parent, const QString& name, const QString& label)
{
    static const std::map<QString, QString> looks{ { "saveBtn", "SaveResourcePopupBtnSkin" },
        { "cancelBtn", "SaveResourceCancelBtnSkin" }, { "checkBtn", "CheckResourcePopupBtnSkin" } };
    auto button = parent.make<Button>(label);
    button->setName(name);
    button->setSkinName(looks.at(name));
    return button;
}

} // namespace engine
