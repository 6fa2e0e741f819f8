/*
 * Fills in the page from the resource and its content. A url in the content wins over files, a
 * resource without assets is answered without a source, and otherwise the host is asked for the
 * address.
 */
#include "engine/requests/BrowserDataRequest.h"

namespace engine {

void BrowserDataRequest::play(const Value& resource)
{
    const auto content = contentOf(resource);
    auto page = data();
    if (resource["title"].isTruthy())
        page.set("title", resource["title"]);
    if (content["external_browser"].toBool())
        page.set("forceExternal", true);

    if (content["url"].isTruthy()) {
        page.set("source", content["url"]);
        page.set("web_url", true);
        return finish(page);
    }
    if (resource["assets"].size() == 0)
        return finish(page);
    askSource(resource, [=, this](const Value& source) mutable {
        const auto name = content["launch_file"].toText(); // in the archive whose files are there
        // With a file named in the content and a launch file that is no descriptor, source serves
        // as the folder to which that name is added.
        const bool isArchive
            = source.isText() && !name.isEmpty() && !isDescriptor(launchFile(resource)["address"].toText());
        page.set("source", isArchive ? namedFile(launchFile(resource), source.toText() + '/', name) : source);
        finish(page);
    });
}

} // namespace engine
