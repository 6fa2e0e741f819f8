#pragma once

#include "engine/requests/DrawingRequest.h"

namespace engine {

// Stores the user's drawing over a resource; there is one for each annotation set. Parameters: `target`,
// `data`, which is a document, its text or null, and `order`, the number of the set. The host's answer to the
// writing.
class DrawingToolsSetDataRequest : public DrawingRequest {
protected:
    void start() override;

private:
    void add();
    void replace(const Value& link);
};

} // namespace engine
