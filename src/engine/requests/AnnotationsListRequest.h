#pragma once

#include "engine/requests/Request.h"

namespace engine {

inline constexpr auto AnnotationSet
    = "annotation_set"; // the content of the settings resource that stores a set

// The annotation sets of a book: {id, name, resource_id}, first the one that always exists and isn't stored.
// Parameter: the resource of the book.
class AnnotationsListRequest : public Request {
protected:
    void start() override;
};

} // namespace engine
