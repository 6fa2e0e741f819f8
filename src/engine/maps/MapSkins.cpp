/*
 * Builds the insides of the map editor's panels and of its text field, and registers them by name
 * together with the button looks. A build() makes the views and offers those that the component
 * works with under part names, which both sides must spell alike. The two edit panels share
 * EditPanelSkin, which supplies the plate, its caption, its lines and the palette. addMapSkins()
 * has to run before these names are looked up.
 */
#include "engine/maps/MapSkins.h"

#include "engine/editors/EditorSkins.h"
#include "engine/maps/ConfigApp.h"
#include "engine/maps/EditLinkPanel.h"
#include "engine/maps/EditNodePanel.h"
#include "engine/maps/MapOptionLooks.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/events/Once.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;
using namespace runtime::looks;

namespace engine::maps {
namespace {

using enum ButtonState;

constexpr double PanelWidth = 330;
constexpr double CreatePanelHeight = 210; // also while it is folded: its button stays under the finger
const Border hairline{ theme::Hairline };

// ---- What the user types

class NodeTextSkin : public Skin {
    // The frame is made first, so it lies beneath the text. The text takes the whole width and is
    // centred in height.
    void build() override
    {
        auto frame = make<Plate>(Qt::transparent, 2, Border{ theme::rgb(0x999999, 200) });
        frame->fillParent();
        part<View>("textDisplay")->wish({ .left = 0, .right = 0, .verticalCenter = 0 });
    }
};

// ---- Panels

class CreatePanelSkin : public Skin {
    void build() override
    {
        setLayout(row({ .gap = 0 }));
        // Empty, but as high as the open panel: it holds the height of the row when the plate
        // beside it shrinks.
        make<View>()->wish({ .height = CreatePanelHeight });
        auto ground = make<Plate>(theme::Paper, Corners(0, theme::Corner, theme::Corner, 0), hairline);
        ground->setLayout(column({ .gap = 12, .padding = { 12, 12, 12, 12 }, .across = Align::Center }));
        offer("backGround", ground);
        auto fold = ground->make<ToggleButton>();
        fold->setSkinName("maps.CreatePanelBackgroundSkin");
        offer("stateBtn", fold);
        offer("toolsContainer", ground->make<View>());
    }
};

// A plate with two lines of choices. The colours open below them.
class EditPanelSkin : public Skin {
protected:
    // A derived build() calls this first: line(), addColors() and setCaption() use the plate and
    // the caption that are made here.
    void build() override
    {
        _plate = make<Plate>(theme::Paper, theme::Corner, hairline);
        _plate->setLayout(column({ .gap = theme::Step, .padding = { 10, 10, 10, 10 } }));
        _plate->setFilters({ { .blur = 8, .distance = 2 } });
        _plate->wish({ .width = PanelWidth });
        _caption = _plate->make<Label>("", theme::SmallText);
        _caption->setWeight(QFont::Bold);
        offer("dragElement", _caption);
    }
    // Adds a row at the end of the plate, so the order of the calls is the order on the screen.
    std::shared_ptr<View> line()
    {
        auto line = _plate->make<View>();
        line->setLayout(row({ .gap = 12, .across = Align::Center }));
        return line;
    }
    // The current colour and the button of the palette go into the given line, but the palette
    // goes into the plate, after the lines that exist by then. A line made later would end up
    // below the palette.
    void addColors(View& line)
    {
        auto colors = line.make<View>();
        colors->setLayout(row({ .gap = 0 }));
        auto current = colors->make<Button>();
        current->setSkinName(ColorSkinName);
        offer("colorPickerElement", current);
        auto picker = colors->make<ToggleButton>();
        picker->setSkinName("maps.ColorPickerSkin");
        picker->setToolTip("Couleur");
        offer("colorPicker", picker);
        auto range = _plate->make<View>();
        range->setLayout(row({ .gap = 0 }));
        range->wish({ .percentWidth = 100 });
        offer("colorsRange", range);
    }
    // A bar whose toggles wear these looks, one after the other.
    std::shared_ptr<PropertyBar> bar(View& line, const char* name, std::vector<QString> looks)
    {
        // The index of a toggle picks its look, without a check: there must be at least as many
        // looks as the bar has toggles. The list moves into the function, which still needs it
        // after bar() has returned.
        auto bar = line.make<PropertyBar>(
            [looks = std::move(looks)](const Value&, int index, int) { return looks[std::size_t(index)]; });
        bar->setName(name);
        offer(name, bar);
        return bar;
    }
    void setCaption(const QString& caption) { _caption->setText(caption); }

private:
    std::shared_ptr<Plate> _plate;
    std::shared_ptr<Label> _caption;
};

class EditNodePanelSkin : public EditPanelSkin {
    void build() override
    {
        EditPanelSkin::build();
        // Both groups stand in this first line, and stateApplied() shows one of them at a time.
        // The colours get a line of their own, as they serve the node and its text alike.
        auto line = this->line();
        _layout = line->make<View>();
        _layout->setLayout(row({ .gap = 12 }));
        _text = line->make<View>();
        _text->setLayout(row({ .gap = 12 }));
        addColors(*this->line());

        bar(*_layout, "skinsCont",
            { "maps.EditRectangleButtonSkin", "maps.EditEllipseButtonSkin", "maps.EditRhombButtonSkin" });
        toggle(*_layout, "descriptionBtn", "maps.DescriptionBtnSkin", "Description");
        bar(*_text, "textSizeCont",
            { "maps.TextSizeSmallSkin", "maps.TextSizeMediumSkin", "maps.TextSizeBigSkin" });
        auto styles = _text->make<View>();
        // Without a gap the two toggles touch. Their looks are a First and a Last, so they read as
        // one bar.
        styles->setLayout(row({ .gap = 0 }));
        offer("textStyleCont", styles);
        toggle(*styles, "boldBtn", "maps.BoldBtnSkin", "Gras");
        toggle(*styles, "italicBtn", "maps.ItalicBtnSkin", "Italique");
    }
    void toggle(View& line, const char* name, const char* look, const char* help)
    {
        auto toggle = line.make<ToggleButton>();
        toggle->setSkinName(look);
        toggle->setToolTip(help);
        offer(name, toggle);
    }
    // Sets both groups whichever state came, so that the one from the state before goes away.
    // Outside textProp the panel is about the node itself.
    void stateApplied() override
    {
        const bool isText = isIn("textProp");
        _layout->show(!isText);
        _text->show(isText);
        setCaption(isText ? "Texte" : "Nœud");
    }

    std::shared_ptr<View> _layout, _text;
};

class EditLinkPanelSkin : public EditPanelSkin {
    void build() override
    {
        EditPanelSkin::build();
        setCaption("Lien");
        auto line = this->line();
        bar(*line, "weightCont",
            { "maps.LinkWeight1", "maps.LinkWeight2", "maps.LinkWeight3", "maps.LinkWeight4",
                "maps.LinkWeight5" });
        auto other = this->line();
        bar(*other, "typeCont", { "maps.LinkArrow1", "maps.LinkArrow2", "maps.LinkArrow3" });
        bar(*other, "labelStyleCont", { "maps.LinkLabelStyle1", "maps.LinkLabelStyle2" });
        // Comes last although it fills the first line: the palette must open below the second line
        // too.
        addColors(*line);
    }
};

// ---- Buttons

ButtonLook colorSwatch()
{
    // The disc takes its fill from the button, so one look serves whatever colour is current.
    return { .name = ColorSkinName,
        .layers = { disc(Fill::ofButton(), 30).edged({ theme::Paper, 2 }) },
        .minimum = { 30, theme::Touch },
        .isTinted = false };
}

// In the colour of its node. Glows under the mouse like the node that a link may end at.
ButtonLook linkHandle()
{
    // Two layers of the same ground that exclude each other: a small shadow at rest, the glow
    // under the mouse. The arrow comes last and lies on either.
    const auto ground = plate(Fill::ofButton()).edged({ theme::Paper, 2 });
    const Filter glow{
        .kind = Filter::Kind::Glow, .color = theme::rgb(ConfigApp::GLOW_COLOR_FOR_LINK_DEFINITION), .blur = 12
    };
    return { .name = LinkHandleSkinName,
        .layers = { ground.in(~ButtonStates(Over)).with({ { .blur = 4, .distance = 1 } }),
            ground.in(Over).with({ glow }), sign("arrowDown", theme::Paper, 16) },
        .fixed = { 40, 24 },
        .isTinted = false,
        .touchMargin = 10 };
}

// Opens the palette, which itself says whether it is open.
ButtonLook colorPicker()
{
    return { .name = "maps.ColorPickerSkin",
        .layers = { sign("colors", theme::Graphite) },
        .minimum = theme::Finger };
}

// Folds the shapes away, and opens them again.
ButtonLook fold()
{
    // Selected means folded: the sign is then the one that points down. The glow belongs to the
    // open panel alone.
    const auto open = sign("up", theme::Graphite, 20);
    const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0xF7931E), .blur = 4 };
    return { .name = "maps.CreatePanelBackgroundSkin",
        .layers = { open.in(Up | Down), open.in(Over).with({ glow }),
            sign("down", theme::Graphite, 20).in(SelectedStates) },
        .minimum = theme::Finger };
}

} // namespace

void addMapSkins()
{
    once([] {
        looks::add(mapOptionLooks());
        looks::add({ colorSwatch(), linkHandle(), editors::badge(DeleteMediaSkinName, "close"), colorPicker(),
            fold(), editors::previewToggle("maps.PlayPreviewBtnSkin", "Aperçu") });
        skins::add<NodeTextSkin>(NodeTextSkinName);
        skins::add<CreatePanelSkin>("maps.CreatePanelSkin");
        skins::add<EditNodePanelSkin>("maps.EditNodePanelSkin");
        skins::add<EditLinkPanelSkin>("maps.EditLinkPanelSkin");
        // Ties a style class to its skin, so that these panels needn't name theirs. The text field
        // has no default here and has to be given NodeTextSkinName.
        StyleSheet::shared().addDefaults({ { "maps.CreatePanel", "maps.CreatePanelSkin" },
            { "maps.EditNodePanel", "maps.EditNodePanelSkin" },
            { "maps.EditLinkPanel", "maps.EditLinkPanelSkin" } });
    });
}

} // namespace engine::maps
