#include "engine/maps/MapsView.h"

#include "engine/maps/ConfigApp.h"
#include "engine/players/frame/WindowSkin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/looks/CommonLooks.h"

using namespace runtime;

namespace engine::maps {
namespace {

class MapsViewDefaultSkin : public WindowSkin {
    void build() override
    {
        WindowSkin::build();
        auto name = tools().make<TextInput>();
        name->setToolTip(ConfigApp::HELP_WORKSPACE_TITLE);
        name->wish({ .width = 300, .height = 36 });
        offer("mapNameTxt", name);
        auto preview = tools().make<ToggleButton>();
        preview->setSkinName("maps.PlayPreviewBtnSkin");
        preview->setToolTip("Aperçu");
        offer("previewBtn", preview);
        auto desk = content().make<MappeDesk>();
        desk->fillParent();
        offer("loader", desk);
    }
    void stateApplied() override { tools().show(isIn("map")); }
};

void addSkins()
{
    static const bool areAdded = [] {
        looks::add({ looks::onBar("maps.PlayPreviewBtnSkin", "eye") });
        skins::add<MapsViewDefaultSkin>("maps.MapsViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "maps.MapsView", "maps.MapsViewDefaultSkin" } });
        return true;
    }();
    Q_UNUSED(areAdded);
}

} // namespace

MapsView::MapsView()
{
    addSkins();
}

void MapsView::partAdded(const PartSlot& part)
{
    EditorView::partAdded(part);
    if (part == loader)
        loader->listen(MappeDesk::OpenChange, this, &MapsView::showMap);
    else if (part == mapNameTxt)
        mapNameTxt->listen(text::Change, this, [this] { loader->workSpace().rename(mapNameTxt->text()); });
    else if (part == previewBtn)
        previewBtn->listen(
            pointer::Click, this, [this] { loader->sheet().setEditable(!previewBtn->isSelected()); });
}

void MapsView::showMap()
{
    invalidateSkinState();
    mapNameTxt->setText(loader->workSpace().name());
    previewBtn->setSelected(!loader->sheet().isEditable());
    mapNameTxt->setEnabled(loader->sheet().isEditable());
}

} // namespace engine::maps
