#pragma once

#include "engine/requests/UserListRequest.h"

namespace engine {

// The rows of one of the user's lists, the newest first, or null. Other parameters filter them as in
// GET_LINKS.
class ReadyToUseGetRequest : public UserListRequest {
protected:
    void start() override;
};

} // namespace engine
