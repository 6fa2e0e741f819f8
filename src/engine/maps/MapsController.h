#pragma once

#include "engine/editors/EditorController.h"
#include "runtime/values/Xml.h"

namespace engine::maps {

// Finds and keeps concept maps. They are resources that are linked to the book.
class MapsController : public editors::EditorController {
public:
    void getList() override;
    void getMapData(const runtime::Value& id);
    void saveMapData(const runtime::XmlNode::Ptr& map); // MAP_LIST_CHANGED: its id; null: it isn't kept
    void copyMap(const runtime::Value& command);
    void deleteMap(const runtime::Value& command);

    void setRequestResponce(ITabroRequest& request) override;

protected:
    void load() override { getMapData(data()["resource_id"]); }
};

} // namespace engine::maps
