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
    const auto crop = data()["resource_id"];
    _place = Value::object({ { "target", crop }, { "order", _drawings.selected() } });
    replaceRequest<CropUserDataGetRequest>(_place.deepCopy());
    _drawings.load(crop);
}

void CropController::saveUserData(const Value& arrangement)
{
    registerRequest<CropUserDataSetRequest>(Value::object(
        { { "resource_id", _place["target"] }, { "order", _place["order"] }, { "data", arrangement } }));
}

} // namespace engine
