/*
 * Passes the commands of the map editor on to the controller, and stores the open map. The result
 * of a save arrives by event in _stored, where storeDocument() picks it up.
 */
#include "engine/maps/MapsMediator.h"

using namespace runtime;

namespace engine::maps {

MapsMediator::MapsMediator()
    : EditorMediator(std::make_shared<MapsController>(), "votre carte")
{
    controller().listen(BookApplicationEvent::MAP_LIST_CHANGED, this,
        [this](Event& event) { _stored = event.info()["data"]; });
}

void MapsMediator::run(const Value& command)
{
    const auto name = command["cmd"].toText();
    if (name == MappeDesk::CMD_MAPS_LIST)
        maps().getList();
    else if (name == MappeDesk::CMD_MAP_DATA)
        maps().getMapData(command["id"]);
    else if (name == MappeDesk::CMD_COPY_MAP)
        maps().copyMap(command);
    else if (name == MappeDesk::CMD_DELETE_MAP)
        maps().deleteMap(command);
    else if (name == MappeDesk::CMD_RESOURCE_DATA)
        maps().getResourceData(command);
}

// The answer comes before saveMapData() returns.
bool MapsMediator::storeDocument()
{
    // Emptied first, or the id of an earlier save would pass for success when this one fails.
    _stored = nullptr;
    maps().saveMapData(workSpace().document());
    if (_stored.isNothing())
        return false;
    // From now on the open map goes by the id it was stored under.
    workSpace().setId(_stored.toText());
    return true;
}

} // namespace engine::maps
