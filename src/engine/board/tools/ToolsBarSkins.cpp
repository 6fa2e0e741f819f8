/*
 * Registers the skins of the tools bar and of its property panels by name, and names the default
 * for each. What is registered is a function that makes a new skin; its parts are created later,
 * in build. The constructor of ToolsBar calls addToolsBarSkins, so the names are known once a bar
 * exists.
 */
#include "engine/board/tools/ToolsBarSkins.h"

#include "engine/board/tools/ToolLooks.h"
#include "engine/board/tools/ToolsSkin.h"
#include "runtime/components/StyleSheet.h"

using namespace runtime;

namespace engine {
namespace {

// The bars of one tool, on the sheet of its popup.
class PanelSkin : public Skin {
public:
    explicit PanelSkin(std::shared_ptr<Layout> layout) { setLayout(std::move(layout)); }

private:
    void build() override
    {
        // The names are those of the SkinPart members in ToolPropertiesPanel, by which each bar
        // finds its slot. The second argument is the ItemSkin that the bar asks for the look of
        // each toggle.
        part<PropertyBar>("colorsBar", itemSkins::color);
        part<PropertyBar>("sizesBar", itemSkins::size);
        part<PropertyBar>("alphasBar", itemSkins::alpha);
        part<PropertyBar>("arrowsBar", itemSkins::arrow);
    }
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
        // Goes first, since the test below needs the places that it gives to label and tools.
        ToolsSkin::layOut(size);
        _label->setVisible(_label->x() + _label->width() < _tools->x()); // upright there is no room
    }

    std::shared_ptr<Label> _label;
    std::shared_ptr<View> _tools;
};

template <class S>
void addBar(const QString& name, const BarForm& form)
{
    // The form is captured by copy, because the function is called long after this one has
    // returned.
    skins::add(name, [form] { return std::make_shared<S>(form); });
}

} // namespace

void addToolsBarSkins()
{
    once([] {
        // The bars refer to these looks by the prefixes given below, "varoskin." and
        // "drawingtools.".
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
