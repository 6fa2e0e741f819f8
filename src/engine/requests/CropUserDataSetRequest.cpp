/*
 * Looks up the settings link of this crop and annotation set, then adds a resource if there is no
 * link, removes the link if the data is null, or else updates the linked resource.
 */
#include "engine/requests/CropUserDataSetRequest.h"

#include "runtime/values/Json.h"

namespace engine {

void CropUserDataSetRequest::start()
{
    const auto crop = request()["resource_id"];
    const auto links = withGiven(ownLinks(crop, "settings"), { "order" });
    askMaybe(Ask::GET_LINKS, links, [=, this](const Value& links) {
        const auto settings = request()["data"];
        const auto content = runtime::json::write(settings);
        // A failure is passed on as it came; any other answer is replaced by the request's own
        // data.
        const auto stored = [this](const Value& answer) {
            finish(answer.isNothing() ? answer : data());
        };
        if (links.size() == 0) {
            const auto resource
                = Value::object({ { "content", content }, { "resource_type_id", resourceType::Settings },
                    { "learning_type_id", 0 }, { "target", crop } });
            // The order goes into the new resource as well, to match the lookup above.
            return askMaybe(Ask::ADD_RESOURCE, withGiven(resource, { "order" }), stored);
        }

        const auto link = links.at(0);
        if (settings.isNothing())
            askMaybe(Ask::REMOVE_LINK,
                { { "id", link["id"] }, { "cascade", true }, { "callback", callback() } }, stored);
        else
            askMaybe(Ask::UPDATE_RESOURCE, { { "id", link["resource_id"] }, { "content", content } }, stored);
    });
}

} // namespace engine
