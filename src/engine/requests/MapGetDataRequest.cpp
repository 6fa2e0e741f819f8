/*
 * Opens a concept map for its editor. A launch file goes before the content stored with the
 * resource, and open() matches the document to the row it came from.
 */
#include "engine/requests/MapGetDataRequest.h"

#include "engine/requests/StoredDocument.h"

namespace engine {

void MapGetDataRequest::start()
{
    askResource(request()["id"], [this](const Value& map) {
        const auto file = assetOf(map, "launch_file");
        if (file.isNothing())
            return open(map, document::xml(map["content"]));
        askMaybe(Ask::FILE_REQUEST, { { "asset", file } },
            [=, this](const Value& bytes) { open(map, Xml::parse(bytes.toBytes())); });
    });
}

void MapGetDataRequest::open(const Value& map, const Xml::Ptr& document)
{
    // A copy still has the id and the name of the map that it was made from.
    const auto ids = document ? document->elements(u"id") : std::vector<Xml::Ptr>();
    const auto names = document ? document->elements(u"name") : std::vector<Xml::Ptr>();
    // MapSetDataRequest updates the map whose `id` the document holds, so a copy with the old id
    // would be stored over its original. With several such elements, or none, the document stays
    // as it is.
    if (ids.size() == 1 && names.size() == 1) {
        ids.front()->setText(map["id"].toText());
        names.front()->setText(map["title"].toText());
    }
    finish({ { "xmlData", document }, { "cmd", request()["cmd"] } });
}

} // namespace engine
