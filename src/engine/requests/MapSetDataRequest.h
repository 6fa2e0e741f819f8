#pragma once

#include "engine/requests/MapChangeRequest.h"

namespace engine {

// Stores a concept map, a document that says with its `id` whether it is a new one. Parameters: the document,
// or `xml` and `target`, the resource of the book.
class MapSetDataRequest : public MapChangeRequest {
protected:
    void start() override;
};

} // namespace engine
