#pragma once

#include "engine/players/base/DrawingStore.h"
#include "engine/players/base/Player.h"
#include "engine/requests/CropDataRequest.h"

namespace engine {

// Asks for a crop, and for what the user has made of it in each annotation set: how it is arranged, and the
// drawing over it.
class CropController : public DataController<CropDataRequest> {
public:
    CropController()
        : DataController(BookApplicationEvent::CROP_DATA_RESULT)
    {
    }
    void setSelectedAnnotationId(const runtime::Value& id) override { _drawings.select(id); }
    void setRequestResponce(ITabroRequest& request) override;

    void getUserData();
    const runtime::Value& place() const { return _drawings.place(); } // to which both belong that came last
    void saveUserData(
        const runtime::Value& place, const runtime::Value& arrangement, const Autosave::Answer& answer);
    void saveToolsData(
        const runtime::Value& place, const runtime::Value& document, const Autosave::Answer& answer)
    {
        _drawings.save(place, document, answer);
    }

private:
    DrawingStore _drawings{ *this };
};

} // namespace engine
