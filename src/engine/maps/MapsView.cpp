#include "engine/maps/MapsView.h"

#include "engine/maps/ConfigApp.h"
#include "engine/maps/MapSkins.h"
#include "engine/players/frame/WindowSkin.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/events/Once.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine::maps {

using editors::EditorEvent;

namespace {

class MapsViewDefaultSkin : public WindowSkin {
    void build() override
    {
        WindowSkin::build();
        tools().setLayout(row({ .gap = 12, .across = Align::Center }));
        auto name = tools().make<TextInput>();
        name->setToolTip(ConfigApp::HELP_WORKSPACE_TITLE);
        name->wish({ .width = 300, .height = 36 });
        offer("mapNameTxt", name);
        auto preview = tools().make<ToggleButton>();
        preview->setSkinName("maps.PlayPreviewBtnSkin");
        offer("previewBtn", preview);
        auto print = tools().make<Button>();
        print->setSkinName("maps.ExportButtonSkin");
        offer("exportPdfBtn", print);
        auto desk = content().make<MappeDesk>();
        desk->fillParent();
        offer("loader", desk);
    }
    void stateApplied() override
    {
        tools().show(!isIn("list"));
        tools().setEnabled(!isIn("exporting"));
    }
};

} // namespace

MapsView::MapsView()
{
    addMapSkins();
    once([] {
        skins::add<MapsViewDefaultSkin>("maps.MapsViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "maps.MapsView", "maps.MapsViewDefaultSkin" } });
    });
}

void MapsView::partAdded(const PartSlot& part)
{
    EditorView::partAdded(part);
    if (part == loader) {
        for (const auto& type :
            { MappeDesk::OpenChange, EditorEvent::BEGIN_EXPORT_PDF, EditorEvent::END_EXPORT_PDF })
            loader->listen(type, this, &MapsView::showMap);
    } else if (part == mapNameTxt) {
        mapNameTxt->listen(text::Change, this, [this] { loader->workSpace().rename(mapNameTxt->text()); });
        mapNameTxt->listen(text::Enter, this, [this] { stage()->setFocus(nullptr); });
        mapNameTxt->listen(pointer::Click, this, [this] {
            if (mapNameTxt->text() == ConfigApp::MAP_DEFAULT_TITLE)
                mapNameTxt->selectAll(); // gives way to the first word
        });
    } else if (part == previewBtn) {
        previewBtn->listen(pointer::Click, this, [this] {
            loader->sheet().setEditable(!previewBtn->isSelected());
            showMap();
        });
    } else if (part == exportPdfBtn) {
        exportPdfBtn->listen(pointer::Click, this, [this] { loader->exportPdf(); });
    }
}

QString MapsView::skinState() const
{
    if (!loader || !loader->isOpen())
        return "list";
    return loader->isExporting() ? "exporting" : "map";
}

void MapsView::showMap()
{
    invalidateSkinState();
    const bool isEditable = loader->sheet().isEditable();
    mapNameTxt->setText(loader->workSpace().name());
    mapNameTxt->setEnabled(isEditable);
    previewBtn->setSelected(!isEditable);
}

} // namespace engine::maps
