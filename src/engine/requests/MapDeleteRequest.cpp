/*
 * Removes a concept map or adds a copy of it, depending on `cmd`. For a copy the document is taken
 * from the row's content if that is a map, else from the launch file of the resource. Both sources
 * end in copy(), which stores the document as the content of a new resource.
 */
#include "engine/requests/MapDeleteRequest.h"

#include "engine/requests/StoredDocument.h"

namespace engine {

void MapDeleteRequest::start()
{
    const auto map = request()["data"];
    if (request()["cmd"] == "CMD_DELETE_MAP")
        return change(Ask::REMOVE_RESOURCE, { { "id", map["id"] }, { "cascade", true } });
    if (document::isMap(map["content"]))
        return copy(map["content"]);
    askResource(map["id"], [this](const Value& found) {
        const auto file = assetOf(found, "launch_file")["filename"];
        file.isNothing() ? finish(data()) : copyFile(file);
    });
}

void MapDeleteRequest::copyFile(const Value& file)
{
    askMaybe(Ask::FILE_REQUEST, { { "path", file } }, [this](const Value& bytes) {
        // Parsed and written again, so that the content is XML text; a file that can't be parsed
        // gives a copy without content.
        const auto map = Xml::parse(bytes.toBytes());
        copy(map ? Value(map->write()) : nullptr);
    });
}

void MapDeleteRequest::copy(const Value& content)
{
    const auto map = request()["data"];
    change(Ask::ADD_RESOURCE,
        withGiven({ { "content", content }, { "title", map["title"].toText() + "-copie" },
                      { "learning_type_id", map["learning_type_id"] },
                      { "resource_type_id", map["resource_type_id"] } },
            { "target" }));
}

} // namespace engine
