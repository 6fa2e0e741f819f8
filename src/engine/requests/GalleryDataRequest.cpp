/*
 * Asks the host to extract the folder of each asset, and builds the gallery's source from the
 * folder of the launch file.
 */
#include "engine/requests/GalleryDataRequest.h"

namespace engine {

void GalleryDataRequest::play(const Value& resource)
{
    auto gallery = data();
    gallery.set("title", resource["title"]);

    // The list is of no use without what lies beside it.
    const auto askFolder = [=, this](const Value& asset, const Next& next) {
        const auto file = asset["filename"].toText();
        // For "media/list.xml" the name is "list.xml" and the path "media/".
        const auto name = file.section('/', -1);
        const auto info = Value::object({ { "path", file.chopped(name.size()) }, { "callback", callback() },
            { "extract", true }, { "isdirectory", true } });
        askMaybe(Ask::FILE_REQUEST, info, [=](const Value& folder) mutable {
            // Other assets are asked for just to have their files there; their answers aren't
            // used.
            if (asset["use"] == "launch_file")
                gallery.set(
                    "source", folder.isText() ? namedFile(asset, folder.toText() + '/', name) : nullptr);
            next();
        });
    };
    forEach(resource["assets"], askFolder, [=, this] { finish(gallery); });
}

} // namespace engine
