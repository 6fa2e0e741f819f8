/*
 * Turns one table of tools into a row of buttons, with a property panel for those that have lists
 * to choose from. The BarForm given to the skin decides which rows are left out, what the buttons
 * wear and which of them go without a panel. Both forms of addTools end in the same loop, which
 * calls addTool for each row that is wanted, and addTool hands the finished button to offer under
 * its name. ClosableToolsSkin puts a plate and a head with a close button around that row.
 */
#include "engine/board/tools/ToolsSkin.h"

#include "runtime/popups/Callout.h"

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

// Lists that aren't named here stay empty, and makePanel passes them on to the panel all the same.
const PanelLists Pencil{ .colors = Inks, .sizes = Thin };
const PanelLists Marker{ .colors = Highlights, .sizes = Broad };
const PanelLists Line{ .colors = Inks, .sizes = Thin, .arrows = Arrows };
const PanelLists Shape{ .colors = Inks, .alphas = Alphas };
const PanelLists Note{ .colors = Papers };

// ---- What a bar offers

struct ToolRow {
    const char* button; // the part of the bar, and the tool's name
    const char* look;
    const char* toolTip;
    const PanelLists* panel = nullptr;
};

// The order of the rows is the order in the bar. The first text of a row is what the lists of
// BarForm are compared with, so a new name has to be changed there too.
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

std::shared_ptr<ToolPropertiesPanel> makePanel(View& parent, const PanelLists& lists, const QString& skin)
{
    auto panel = parent.make<ToolPropertiesPanel>();
    panel->setSkinName(skin);
    panel->setColors(lists.colors);
    panel->setSizes(lists.sizes);
    panel->setAlphas(lists.alphas);
    panel->setArrowType(lists.arrows);
    return panel;
}

} // namespace

std::shared_ptr<View> ToolsSkin::addTools(View& parent)
{
    QStringList tools;
    for (const auto& tool : AllTools) {
        if (!_form.missing.contains(tool.button))
            tools.append(tool.button);
    }
    return addTools(parent, tools);
}

// The list only selects: asked for eraseBtn and pencilBtn, the bar still shows the pencil first,
// as in the table. Names that the table doesn't have are passed over.
std::shared_ptr<View> ToolsSkin::addTools(View& parent, const QStringList& tools)
{
    auto line = parent.make<View>();
    line->setLayout(row({ .gap = 0 }));
    for (const auto& tool : AllTools) {
        if (!tools.contains(tool.button))
            continue;
        if (tool.button == QLatin1String("deleteAll"))
            addTool<ToolButton>(*line, tool);
        else
            addTool<ToolToogleButton>(*line, tool);
    }
    return line;
}

// Row is a template parameter because ToolRow is local to this file and the header can't name it.
template <class Tool, class Row>
void ToolsSkin::addTool(View& line, const Row& row)
{
    const auto own = _form.ownLooks.find(row.button);
    auto tool = line.make<Tool>();
    tool->setToolName(row.button);
    // An own look is a whole skin name and gets no prefix. Otherwise the set's name goes in front:
    // a set "Big" would give "BigPencilBtnSkin".
    tool->setSkinName(own == _form.ownLooks.end() ? _form.looks + row.look : own->second);
    tool->setToolTip(row.toolTip);
    if (row.panel && !_form.withoutPanel.contains(row.button)) {
        auto callout = std::make_shared<Callout>(Callout::Side::Middle, Callout::Side::Before);
        // The listener shares the callout and so keeps it after this method returns. The tool goes
        // in as a plain pointer, so that its own listener doesn't hold on to it.
        tool->setPropertiesPanel(makePanel(callout->content(), *row.panel, _form.panelSkin));
        // After the bar has armed the tool.
        tool->listen(
            pointer::Click, this, [callout, tool = tool.get()] { callout->open(*tool); }, { .priority = -1 });
    }
    offer(row.button, tool);
}

void ClosableToolsSkin::build()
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
        // Hidden first, so whoever hears Closed finds the bar already gone.
        host().setVisible(false); // the tool stays armed
        host().dispatch(ToolsBar::Closed);
    });
    addTools(*all);
}

} // namespace engine
