#pragma once

#include "engine/editors/EditorView.h"
#include "engine/maps/MappeDesk.h"

namespace engine::maps {

// The window of the map editor. Its bar has the name of the open map.
class MapsView : public editors::EditorView {
public:
    runtime::SkinPart<MappeDesk> loader{ *this, "loader", runtime::Need::Required };
    runtime::SkinPart<runtime::TextInput> mapNameTxt{ *this, "mapNameTxt", runtime::Need::Required };

    MapsView();
    QStringList styleClasses() const override { return { "maps.MapsView" }; }
    editors::Editor& editor() const override { return *loader; }

protected:
    void partAdded(const runtime::PartSlot& part) override;
    void showNames() override;
};

} // namespace engine::maps
