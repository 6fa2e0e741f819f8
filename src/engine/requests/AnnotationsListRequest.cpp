/*
 * Starts the list with a fixed entry of id 0, then walks the book's settings links and looks up
 * the resource behind those marked as annotation sets.
 */
#include "engine/requests/AnnotationsListRequest.h"

namespace engine {

void AnnotationsListRequest::start()
{
    auto sets = Value::list({ Value::object({ { "name", "Gérer les annotations" }, { "id", 0 } }) });
    const auto addSet = [=, this](const Value& link, const Next& next) {
        // Other settings are skipped, but next still has to be called or the walk would end here.
        if (link["content"] != AnnotationSet)
            return next();
        const auto id = link["resource_id"];
        askMaybe(Ask::RESOURCE_REQUEST, { { "resource", id }, { "callback", callback() } },
            [=](const Value& rows) mutable {
                // The link has the title; the set's own id is the resource's value.
                sets.append(Value::object(
                    { { "name", link["title"] }, { "id", rows.at(0)["value"] }, { "resource_id", id } }));
                next();
            });
    };
    askMaybe(Ask::GET_LINKS, ownLinks(request(), "settings"),
        [=, this](const Value& links) { forEach(links, addSet, [=, this] { finish(sets); }); });
}

} // namespace engine
