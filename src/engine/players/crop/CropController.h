#pragma once

#include "engine/core/DrawingStore.h"
#include "engine/core/Player.h"
#include "engine/requests/CropDataRequest.h"

namespace engine {

// Asks for a crop, and for what the user has made of it in each annotation set: how it is arranged, and the
// drawing over it. Both are saved where they were loaded from.
class CropController : public DataController<CropDataRequest> {
public:
    CropController()
        : DataController(BookApplicationEvent::CROP_DATA_RESULT)
    {
    }
    void setSelectedAnnotationId(const runtime::Value& id) override { _drawings.select(id); }
    void setRequestResponce(ITabroRequest& request) override;

    void getUserData();
    void saveUserData(const runtime::Value& arrangement);
    void saveToolsData(const runtime::Value& document) { _drawings.save(document); }

private:
    DrawingStore _drawings{ *this };
    runtime::Value _place; // { target, order } of the arrangement
};

} // namespace engine
