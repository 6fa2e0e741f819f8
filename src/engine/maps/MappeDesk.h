#pragma once

#include "engine/editors/CloseAlert.h"
#include "engine/editors/ExportPdfUtil.h"
#include "engine/editors/SheetEditor.h"
#include "engine/editors/StartPage.h"
#include "engine/maps/WorkSpace.h"
#include "runtime/events/FrameClock.h"

namespace engine::maps {

// The editor of concept maps: a map, and below it the start page with all of them. Inside a lesson, where
// nobody lists any maps, there is no start page.
class MappeDesk : public editors::SheetEditor {
public:
    // What it asks its host, as REQUEST_DATA.
    static inline const QString CMD_MAPS_LIST = "CMD_MAPS_LIST"; // answered with { listData }
    static inline const QString CMD_COPY_MAP = "CMD_COPY_MAP"; // { data }: the row of the map
    static inline const QString CMD_DELETE_MAP = "CMD_DELETE_MAP";

    MappeDesk();

    WorkSpace& workSpace() const { return static_cast<WorkSpace&>(sheet()); }
    void setReturnData(const runtime::Value& answer) override;
    void exportPdf() override;
    bool isExporting() const override { return _cover != nullptr; }

private:
    void makePdf();
    void endExport();
    void showList(const runtime::Value& maps);
    void sayUnreadable();
    void ask(const QString& command, const char* key, const runtime::Value& value);

    std::shared_ptr<editors::StartPage> _startPage;

    // Of the export under way.
    std::shared_ptr<editors::CloseAlert> _cover;
    std::unique_ptr<editors::ExportPdfUtil> _pdf; // none: it waits for pictures
    bool _wasEditable = false;
    runtime::Timer _patience{ [this] {
        makePdf();
    } };
};

} // namespace engine::maps
