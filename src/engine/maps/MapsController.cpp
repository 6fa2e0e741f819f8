/*
 * Turns the commands of the map editor into requests to the server side and sorts what comes back.
 * A stored map is announced as MAP_LIST_CHANGED, a MapDeleteRequest leads to a fresh list, and
 * other answers go to the base class.
 */
#include "engine/maps/MapsController.h"

#include "engine/maps/MappeDesk.h"
#include "engine/requests/MapDeleteRequest.h"
#include "engine/requests/MapGetDataRequest.h"
#include "engine/requests/MapListRequest.h"
#include "engine/requests/MapSetDataRequest.h"

using namespace runtime;

namespace engine::maps {

void MapsController::getList()
{
    registerRequest<MapListRequest>(Value::object({ { "cmd", MappeDesk::CMD_MAPS_LIST } }));
}

void MapsController::getMapData(const Value& id)
{
    replaceRequest<MapGetDataRequest>(Value::object({ { "cmd", MappeDesk::CMD_MAP_DATA }, { "id", id } }));
}

void MapsController::saveMapData(const XmlNode::Ptr& map)
{
    registerRequest<MapSetDataRequest>(withBook(Value::object({ { "xml", map } })));
}

void MapsController::copyMap(const Value& command)
{
    registerRequest<MapDeleteRequest>(withBook(command));
}

void MapsController::deleteMap(const Value& command)
{
    registerRequest<MapDeleteRequest>(command);
}

void MapsController::setRequestResponce(ITabroRequest& request)
{
    // The data of this answer is the id of the stored map, for which MapsMediator::storeDocument()
    // waits.
    if (dynamic_cast<MapSetDataRequest*>(&request))
        sendResult(BookApplicationEvent::MAP_LIST_CHANGED, request.data());
    else if (dynamic_cast<MapDeleteRequest*>(&request))
        getList();
    else
        EditorController::setRequestResponce(request);
}

} // namespace engine::maps
