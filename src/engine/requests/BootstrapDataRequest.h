#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The facts of the open book and its user: book_id, book_resource_id, dataManager and so on.
class BootstrapDataRequest : public Request {
protected:
    void start() override { finishWith(Ask::BOOTSTRAP_DATA_REQUEST, nullptr); }
};

} // namespace engine
