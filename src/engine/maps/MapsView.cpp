/*
 * Sets up the window around the map editor: its skin makes the name field, the buttons and the
 * desk, and partAdded() connects them as they arrive. A name typed in the bar renames the open
 * map, and showNames() brings the map's name back to the bar.
 */
#include "engine/maps/MapsView.h"

#include "engine/maps/ConfigApp.h"
#include "engine/maps/MapSkins.h"
#include "runtime/components/StyleSheet.h"
#include "runtime/events/Once.h"

using namespace runtime;

namespace engine::maps {
namespace {

class MapsViewDefaultSkin : public editors::EditorViewSkin {
    void build() override
    {
        EditorViewSkin::build();
        addName("mapNameTxt", ConfigApp::HELP_WORKSPACE_TITLE, 300);
        addButtons("maps.PlayPreviewBtnSkin");
        addEditor<MappeDesk>();
    }
};

} // namespace

MapsView::MapsView()
{
    // Before the skin is built, which uses a look that is registered here.
    addMapSkins();
    once([] {
        skins::add<MapsViewDefaultSkin>("maps.MapsViewDefaultSkin");
        StyleSheet::shared().addDefaults({ { "maps.MapsView", "maps.MapsViewDefaultSkin" } });
    });
}

void MapsView::partAdded(const PartSlot& part)
{
    EditorView::partAdded(part);
    if (part == loader)
        connectEditor();
    else if (part == mapNameTxt)
        connectName(*mapNameTxt, ConfigApp::MAP_DEFAULT_TITLE,
            [this](const QString& name) { loader->workSpace().rename(name); });
}

void MapsView::showNames()
{
    mapNameTxt->setText(loader->workSpace().name());
    // The name can be changed only while the map can.
    mapNameTxt->setEnabled(loader->isEditable());
}

} // namespace engine::maps
