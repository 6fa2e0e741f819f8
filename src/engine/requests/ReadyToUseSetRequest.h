#pragma once

#include "engine/requests/UserListRequest.h"

namespace engine {

// Changes one of the user's lists. Parameters: `items`, one or a list, and `action`: "add" takes their
// `resource_id`, anything else removes them by the `id` of their link.
class ReadyToUseSetRequest : public UserListRequest {
protected:
    void start() override;

private:
    void change(const Value& list);
};

} // namespace engine
