#pragma once

#include "engine/requests/Request.h"

namespace engine {

// What the start page of an editor lists: the concept maps of the book and the user that can be opened, or
// the user's own resources of another `resource_type_id`. {cmd, listData, filterItems}; `cmd` as given.
class MapListRequest : public Request {
protected:
    void start() override;

private:
    void chooseMaps(const Value& rows);
    void finishWithList(const Value& rows);
};

} // namespace engine
