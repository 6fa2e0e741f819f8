#include "engine/maps/MapSkins.h"

#include "engine/editors/EditorSkins.h"
#include "engine/maps/ConfigApp.h"
#include "engine/maps/EditLinkPanel.h"
#include "engine/maps/EditNodePanel.h"
#include "engine/maps/MapOptionLooks.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace engine::maps {
namespace {

using enum ButtonState;

constexpr double PanelWidth = 330;
const Border hairline{ theme::Hairline };

// ---- What the user types

class NodeTextSkin : public Skin {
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
        auto ground = make<Plate>(theme::Paper, Corners(0, theme::Corner, theme::Corner, 0), hairline);
        ground->setLayout(column({ .gap = 12, .padding = { 12, 12, 12, 12 } }));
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
    std::shared_ptr<View> line()
    {
        auto line = _plate->make<View>();
        line->setLayout(row({ .gap = 12, .across = Align::Center }));
        return line;
    }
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
        addColors(*line);
    }
};

// ---- Buttons

ButtonLook colorSwatch()
{
    return { .name = ColorSkinName,
        .layers = { { .fill = Fill::ofButton(),
            .border = { theme::Paper, 2 },
            .corners = Round,
            .place = { .size = { 30, 30 } } } },
        .minimum = { 30, theme::Touch },
        .isTinted = false };
}

ButtonLook linkHandle()
{
    const auto plate = [](ButtonStates states, const Filter& around) {
        return Layer{ .states = states,
            .fill = Fill::ofButton(),
            .border = { theme::Paper, 2 },
            .corners = theme::Corner,
            .filters = { around } };
    };
    return { .name = LinkHandleSkinName,
        .layers = { plate(~ButtonStates(Over), { .blur = 4, .distance = 1 }),
            plate(Over,
                { .kind = Filter::Kind::Glow,
                    .color = theme::rgb(ConfigApp::GLOW_COLOR_FOR_LINK_DEFINITION),
                    .blur = 12 }),
            { .pictogram = "arrowDown", .fill = theme::Paper, .place = { .size = { 16, 16 } } } },
        .fixed = { 40, 24 },
        .isTinted = false,
        .touchMargin = 10 };
}

// Opens the palette beside the current colour; the palette itself says whether it is open.
ButtonLook colorPicker()
{
    return { .name = "maps.ColorPickerSkin",
        .layers = { { .pictogram = "colors", .fill = theme::Graphite, .place = { .size = { 24, 24 } } } },
        .minimum = { theme::Touch, theme::Touch } };
}

// Folds the shapes away, and opens them again.
ButtonLook fold()
{
    const auto arrow = [](ButtonStates states, const QString& pictogram, Filters glow = {}) {
        return Layer{ .states = states,
            .pictogram = pictogram,
            .fill = theme::Graphite,
            .place = { .size = { 20, 20 } },
            .filters = std::move(glow) };
    };
    const Filter glow{ .kind = Filter::Kind::Glow, .color = theme::rgb(0xF7931E), .blur = 4 };
    return { .name = "maps.CreatePanelBackgroundSkin",
        .layers = { arrow(Up | Down, "up"), arrow(Over, "up", { glow }), arrow(SelectedStates, "down") },
        .minimum = { theme::Touch, theme::Touch } };
}

// ---- On the bar of the window

// Says what it leads to: the map as others see it, or back to work.
ButtonLook preview()
{
    const auto content = [](ButtonStates states, const QString& pictogram, const QString& caption) {
        return std::array{ Layer{ .states = states,
                               .pictogram = pictogram,
                               .fill = theme::OnGraphite,
                               .place
                               = { .size = { 20, 20 }, .align = Qt::AlignLeft, .margins = { 8, 0, 0, 0 } } },
            Layer{ .states = states,
                .caption = caption,
                .fill = theme::OnGraphite,
                .place = { .margins = { 28, 0, 0, 0 } } } };
    };
    const ButtonStates author = Up | Over | Down | Disabled,
                       reader = UpAndSelected | OverAndSelected | DownAndSelected;
    ButtonLook look{ .name = "maps.PlayPreviewBtnSkin",
        .layers = { { .fill = theme::GraphiteHovered,
            .corners = theme::Corner,
            .place = { .margins = { 2, 5, 2, 5 } } } },
        .minimum = { 104, theme::Touch },
        .dimmed = Disabled };
    for (const auto& group : { content(author, "eye", "Aperçu"), content(reader, "pen", "Modifier") })
        look.layers.insert(look.layers.end(), group.begin(), group.end());
    return look;
}

ButtonLook exportPdf()
{
    ButtonLook look{ .name = "maps.ExportButtonSkin",
        .layers = { { .fill = theme::Graphite } },
        .fixed = { 117, 18 },
        .dimmed = {},
        .touchMargin = (theme::Touch - 18) / 2 };
    const auto add = [&look](ButtonState state, QColor color, double alpha = 1, const Filters& shadow = {}) {
        look.layers.push_back({ .states = state,
            .pictogram = "download",
            .fill = color,
            .place = { .size = { 18, 18 }, .align = Qt::AlignLeft },
            .alpha = alpha,
            .filters = shadow });
        look.layers.push_back({ .states = state,
            .caption = "Exporter en PDF",
            .textSize = 12,
            .fill = theme::OnGraphite,
            .place = { .margins = { 22, 0, 0, 0 } },
            .alpha = alpha });
    };
    add(Up, theme::rgb(0xFFFFFF));
    add(Over, theme::rgb(0xDBDBDB));
    add(Down, theme::rgb(0xBFBFBF), 1, { { .blur = 2, .distance = 1 } });
    add(Disabled, theme::rgb(0xFFFFFF), 0.3);
    return look;
}

} // namespace

void addMapSkins()
{
    static const bool areAdded = [] {
        looks::add(mapOptionLooks());
        looks::add({ colorSwatch(), linkHandle(), editors::badge(DeleteMediaSkinName, "remove"),
            colorPicker(), fold(), preview(), exportPdf() });
        skins::add<NodeTextSkin>(NodeTextSkinName);
        skins::add<CreatePanelSkin>("maps.CreatePanelSkin");
        skins::add<EditNodePanelSkin>("maps.EditNodePanelSkin");
        skins::add<EditLinkPanelSkin>("maps.EditLinkPanelSkin");
        StyleSheet::shared().addDefaults({ { "maps.CreatePanel", "maps.CreatePanelSkin" },
            { "maps.EditNodePanel", "maps.EditNodePanelSkin" },
            { "maps.EditLinkPanel", "maps.EditLinkPanelSkin" } });
        return true;
    }();
    Q_UNUSED(areAdded);
}

} // namespace engine::maps
