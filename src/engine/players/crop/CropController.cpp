/*
 * Sends the answers for the crop, its arrangement and its drawing on as three different events,
 * and stores the latter two by place.
 */
#include "engine/players/crop/CropController.h"

#include "engine/requests/CropUserDataGetRequest.h"
#include "engine/requests/CropUserDataSetRequest.h"
#include "engine/requests/DrawingToolsDataRequest.h"

using runtime::Value;

namespace engine {

void CropController::setRequestResponce(ITabroRequest& request)
{
    if (dynamic_cast<CropUserDataGetRequest*>(&request))
        sendResult(BookApplicationEvent::CROP_USER_DATA_GET_RESULT, request.data());
    else if (dynamic_cast<DrawingToolsDataRequest*>(&request))
        sendResult(BookApplicationEvent::DRAWING_TOOLS_DATA_RESULT, request.data());
    else
        DataController::setRequestResponce(request);
}

void CropController::getUserData()
{
    // Must come first, because it sets the place that the next line reads; so both requests name
    // the same resource and set.
    _drawings.load(data()["resource_id"]);
    replaceRequest<CropUserDataGetRequest>(place().deepCopy());
}

void CropController::saveUserData(
    const Value& place, const Value& arrangement, const Autosave::Answer& answer)
{
    // The place is put into this request's own keys: target 7 and order 2 go out as resource_id 7
    // and order 2.
    registerRequest<CropUserDataSetRequest>(Value::object({ { "resource_id", place["target"] },
                                                { "order", place["order"] }, { "data", arrangement } }),
        [answer](const Value& stored) { answer(!stored.isNothing()); });
}

} // namespace engine
