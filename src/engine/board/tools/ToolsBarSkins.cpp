#include "engine/board/tools/ToolsBarSkins.h"

#include "engine/board/tools/ToolLooks.h"
#include "engine/board/tools/ToolsBar.h"
#include "runtime/components/Plate.h"
#include "runtime/components/Skin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/popups/Callout.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {
namespace {

// ---- What a tool can be told

struct PanelLists {
    PropertyItems colors{}, sizes{}, alphas{}, arrows{};
};

const PropertyItems Inks{ { 0x000000 }, { 0x1E5AA8 }, { 0xE5005B }, { 0x2E9E4F }, { 0xFF9300 }, { 0x7B3FA0 },
    { 0x8A5A33 }, { 0xFFFFFF } };
const PropertyItems Highlights{ { 0xFFE600 }, { 0x7BE04B }, { 0x4FD3F7 }, { 0xFF8AD0 }, { 0xFFB347 },
    { 0xC39BFF } };
const PropertyItems Papers{ { 0xFFF59D }, { 0xFFCCBC }, { 0xF8BBD0 }, { 0xC5E1A5 }, { 0xB3E5FC },
    { 0xFFFFFF } };
const PropertyItems Thin{ { 2 }, { 4 }, { 8 }, { 14 } };
const PropertyItems Broad{ { 12 }, { 18 }, { 24 }, { 28 } };
const PropertyItems Alphas{ { 0.25 }, { 0.5 }, { 0.75 }, { 1 } };
const PropertyItems Arrows{ { "none" }, { "single" }, { "double" } };

const PanelLists Pencil{ .colors = Inks, .sizes = Thin };
const PanelLists Marker{ .colors = Highlights, .sizes = Broad };
const PanelLists Line{ .colors = Inks, .sizes = Thin, .arrows = Arrows };
const PanelLists Shape{ .colors = Inks, .alphas = Alphas };
const PanelLists Note{ .colors = Papers };

// The bars of one tool, on the sheet of its popup.
class PanelSkin : public Skin {
public:
    explicit PanelSkin(std::shared_ptr<Layout> layout) { setLayout(std::move(layout)); }

private:
    void build() override
    {
        part<PropertyBar>("colorsBar", itemSkins::color);
        part<PropertyBar>("sizesBar", itemSkins::size);
        part<PropertyBar>("alphasBar", itemSkins::alpha);
        part<PropertyBar>("arrowsBar", itemSkins::arrow);
    }
};

// ---- What a bar offers

struct ToolRow {
    const char* button; // the part of the bar, and the tool's name
    const char* look;
    const char* toolTip;
    const PanelLists* panel = nullptr;
};

const std::vector<ToolRow> AllTools{
    { "pointerBtn", "PointerBtnSkin", "Déplacer" },
    { "pencilBtn", "PencilBtnSkin", "Crayon", &Pencil },
    { "markerBtn", "MarkerBtnSkin", "Surligneur", &Marker },
    { "lineBtn", "LineBtnSkin", "Ligne ou flèche", &Line },
    { "squareShapeBtn", "SquareShapeBtnSkin", "Rectangle", &Shape },
    { "roundShapeBtn", "RoundShapeBtnSkin", "Ellipse", &Shape },
    { "squareShapeMaskBtn", "SquareShapeMaskBtnSkin", "Cache rectangulaire" },
    { "roundShapeMaskBtn", "RoundShapeMaskBtnSkin", "Cache rond" },
    { "textBtn", "TextBtnSkin", "Texte" },
    { "postitBtn", "PostitBtnSkin", "Note", &Note },
    { "eraseBtn", "EraseBtnSkin", "Gomme" },
    { "deleteAll", "deleteAllBtnSkin", "Tout effacer" },
};

struct BarForm {
    QString looks; // the set that its buttons wear
    QStringList missing{}; // tools
    QStringList withoutPanel{};
    QString panelSkin{};
};

// Tools side by side. A tap on one that can be told something opens its panel, too.
class ToolsSkin : public Skin {
public:
    explicit ToolsSkin(BarForm form)
        : _form(std::move(form))
    {
    }

protected:
    std::shared_ptr<View> addTools(View& parent)
    {
        auto line = parent.make<View>();
        line->setLayout(row({ .gap = 0 }));
        for (const auto& tool : AllTools) {
            if (_form.missing.contains(tool.button))
                continue;
            if (tool.button == QLatin1String("deleteAll"))
                addTool<ToolButton>(*line, tool);
            else
                addTool<ToolToogleButton>(*line, tool);
        }
        return line;
    }

private:
    template <class Tool>
    void addTool(View& line, const ToolRow& row)
    {
        auto tool = line.make<Tool>();
        tool->setToolName(row.button);
        tool->setSkinName(_form.looks + row.look);
        tool->setToolTip(row.toolTip);
        if (row.panel && !_form.withoutPanel.contains(row.button)) {
            auto callout = std::make_shared<Callout>(Callout::Side::Middle, Callout::Side::Before);
            tool->setPropertiesPanel(makePanel(callout->content(), *row.panel));
            // After the bar has armed the tool.
            tool->listen(pointer::Click, this, [callout, tool = tool.get()] { callout->open(*tool); },
                { .priority = -1 });
        }
        offer(row.button, tool);
    }
    std::shared_ptr<ToolPropertiesPanel> makePanel(View& parent, const PanelLists& lists) const
    {
        auto panel = parent.make<ToolPropertiesPanel>();
        panel->setSkinName(_form.panelSkin);
        panel->setColors(lists.colors);
        panel->setSizes(lists.sizes);
        panel->setAlphas(lists.alphas);
        panel->setArrowType(lists.arrows);
        return panel;
    }

    const BarForm _form;
};

// For the page: all tools, on a band as wide as the screen.
class ToolsBarSkin : public ToolsSkin {
public:
    using ToolsSkin::ToolsSkin;

private:
    void build() override
    {
        make<Plate>(theme::GraphiteSelected)->fillParent();
        _label = make<Label>("Dessiner et écrire", theme::SmallText, theme::OnGraphite);
        _label->wish({ .left = theme::Gap, .verticalCenter = 0 });
        _tools = addTools(*this);
        _tools->wish({ .top = 4, .bottom = 4, .horizontalCenter = 0 });
    }
    void layOut(QSizeF size) override
    {
        ToolsSkin::layOut(size);
        _label->setVisible(_label->x() + _label->width() < _tools->x()); // upright there is no room
    }

    std::shared_ptr<Label> _label;
    std::shared_ptr<View> _tools;
};

// For windows: a small plate without masks, which can be closed.
class ClosableToolsSkin : public ToolsSkin {
public:
    using ToolsSkin::ToolsSkin;

private:
    void build() override
    {
        auto plate = make<Plate>(theme::Graphite, theme::Corner);
        plate->fillParent();
        auto all = make<View>();
        all->setLayout(column({ .gap = 0, .padding = { 4, 0, 4, 4 }, .across = Align::Stretch }));
        all->fillParent();
        auto head = all->make<View>();
        head->setLayout(row({ .padding = { 8, 0, 0, 0 }, .across = Align::Center }));
        auto label = head->make<Label>("Dessiner et écrire", theme::SmallText, theme::OnGraphite);
        label->wish({ .percentWidth = 100 });
        auto close = head->make<Button>();
        close->setName("closeBtn");
        close->setSkinName("closeDrawingToolsBtnSkin");
        close->setToolTip("Fermer");
        close->listen(pointer::Click, this, [this] {
            host().setVisible(false); // the tool stays armed
            host().dispatch(ToolsBar::Closed);
        });
        addTools(*all);
    }
};

template <class S>
void addBar(const QString& name, const BarForm& form)
{
    skins::add(name, [form] { return std::make_shared<S>(form); });
}

} // namespace

void addToolsBarSkins()
{
    once([] {
        addToolLooks();
        addBar<ToolsBarSkin>("ToolsBarSkin", { .looks = "varoskin." });
        const QStringList masks{ "squareShapeMaskBtn", "roundShapeMaskBtn" };
        addBar<ClosableToolsSkin>("ToolsBarSkinDravelle",
            { .looks = "drawingtools.", .missing = masks, .withoutPanel = { "postitBtn" } });
        addBar<ClosableToolsSkin>("ToolsBarSkiin2",
            { .looks = "drawingtools.",
                .missing = masks + QStringList("textBtn"),
                .withoutPanel = { "postitBtn" },
                .panelSkin = "ToolPropertiesPanelSkin2" });
        for (const auto* name : { "ToolPropertiesPanelMobileSkin", "ToolsPropertiesPanelSkinEx" })
            skins::add(name, [] { return std::make_shared<PanelSkin>(column({ .gap = theme::Step })); });
        skins::add("ToolPropertiesPanelSkin2",
            [] { return std::make_shared<PanelSkin>(row({ .gap = theme::Margin })); });
        StyleSheet::shared().addDefaults({
            { "ToolsBar", "ToolsBarSkin" },
            { "ToolPropertiesPanel", "ToolPropertiesPanelMobileSkin" },
        });
    });
}

} // namespace engine
