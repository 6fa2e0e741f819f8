#pragma once

#include "engine/editors/EditorView.h"
#include "engine/maps/MappeDesk.h"

namespace engine::maps {

// The window of the map editor. Its bar has the name of the open map, and what can be done with all of it.
class MapsView : public editors::EditorView {
public:
    runtime::SkinPart<MappeDesk> loader{ *this, "loader", runtime::Need::Required };
    runtime::SkinPart<runtime::TextInput> mapNameTxt{ *this, "mapNameTxt", runtime::Need::Required };
    runtime::SkinPart<runtime::ToggleButton> previewBtn{ *this, "previewBtn",
        runtime::Need::Required }; // on: the map is only read

    runtime::SkinPart<runtime::Button> exportPdfBtn{ *this, "exportPdfBtn", runtime::Need::Required };

    MapsView();
    QStringList styleClasses() const override { return { "maps.MapsView" }; }
    editors::Editor& editor() const override { return *loader; }

protected:
    void partAdded(const runtime::PartSlot& part) override;
    QString skinState() const override;

private:
    void showMap();
};

} // namespace engine::maps
