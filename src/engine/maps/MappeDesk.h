#pragma once

#include "engine/editors/SheetEditor.h"
#include "engine/editors/StartPage.h"
#include "engine/maps/WorkSpace.h"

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

private:
    void showList(const runtime::Value& maps);
    void ask(const QString& command, const char* key, const runtime::Value& value);

    std::shared_ptr<editors::StartPage> _startPage;
};

} // namespace engine::maps
