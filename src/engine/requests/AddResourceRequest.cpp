/*
 * Adds a resource straight from the parameters, or first has the host save a file and then adds
 * the resource with that file in its assets.
 */
#include "engine/requests/AddResourceRequest.h"

namespace engine {

void AddResourceRequest::start()
{
    request()["file_upload"] == "file_upload" ? saveFile() : finishWith(Ask::ADD_RESOURCE, request());
}

void AddResourceRequest::saveFile()
{
    auto resource = request();
    if (resource["data"].isNothing())
        return finish(nullptr); // the host would never answer

    ask(Ask::SAVE_FILE_REQUEST,
        { { "data", resource["data"] }, { "filename", resource["fileName"] }, { "callback", callback() } },
        [=, this](const Value& name) mutable {
            const auto file = Value::object({ { "filename", name }, { "use", "launch_file" } });
            // Takes the place of any assets in the parameters, so the saved file is the one
            // listed.
            resource.set("assets", Value::list({ file }));
            finishWith(Ask::ADD_RESOURCE, resource);
        });
}

} // namespace engine
