#pragma once

#include "engine/requests/Request.h"

namespace engine {

// Stores a concept map, a document that says with its `id` whether it is a new one. Parameters: the document,
// or `xml` and `target`, the resource of the book. Its data is the id of the map; null: it wasn't stored.
class MapSetDataRequest : public Request {
protected:
    void start() override;
};

} // namespace engine
