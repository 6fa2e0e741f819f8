/*
 * Stores the set as a settings resource on the book: the name becomes its title, the set's id its
 * value, and the fixed content marks it for AnnotationsListRequest.
 */
#include "engine/requests/AnnotationsListAddRequest.h"

#include "engine/requests/AnnotationsListRequest.h"

namespace engine {

void AnnotationsListAddRequest::start()
{
    const auto set = request();
    ask(Ask::ADD_RESOURCE,
        { { "resource_type_id", resourceType::Settings }, { "user_id", set["user_id"] },
            { "target", set["target"] }, { "title", set["name"] }, { "value", set["id"] },
            { "content", AnnotationSet } },
        [=, this](const Value& id) {
            finish({ { "id", set["id"] }, { "name", set["name"] }, { "resource_id", id } });
        });
}

} // namespace engine
