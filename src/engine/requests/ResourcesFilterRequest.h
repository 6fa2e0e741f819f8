#pragma once

#include "engine/requests/Request.h"

namespace engine {

// The resources that the resources panel lists. Parameters: `user` for the user's own, or `target`, the book
// or a chapter, for what the book has there; `learning_types` and `search_text` when they are chosen;
// `hasBookParts`.
class ResourcesFilterRequest : public Request {
public:
    // Asked with `resolve_links` false, for all that a collection holds: the rows are for its own list.
    bool isOfCollection() const { return request()["resolve_links"] == false; }

protected:
    void start() override;

private:
    void findOwn();
    void findInBook(const Value& children);
};

} // namespace engine
