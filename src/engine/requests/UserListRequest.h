#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The user keeps two lists of resources: favourites and what is ready to use. Each is a resource of its own
// type, to which the items are linked; it is made when it is first needed. Parameter: `resource_type_id`, the
// latter list when there is none.
class UserListRequest : public Request {
public:
    bool isFavorites() const { return listType() == resourceType::Favorites; }

protected:
    void askList(Answered then); // the id of the list's resource, null when there is none yet
    void createList(Answered then);

private:
    int listType() const { return request()["resource_type_id"].toInt(resourceType::ReadyToUse); }
};

} // namespace engine
