#pragma once

#include "engine/requests/Request.h"

namespace engine {

// What the collections bar offers: the collections of the book with their `assets`, or when it has none the
// learning types that it uses. Parameters: `book_id`, and `target`, the resource of the book.
class CollectionsBarRequest : public Request {
protected:
    void start() override;

private:
    void addAssets(const Value& collections);
};

} // namespace engine
