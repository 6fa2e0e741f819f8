/*
 * Lists resources for an editor's start page. Concept maps are filtered by learning type and then
 * sifted by chooseMaps(), which keeps those with something to open; other types are filtered by
 * the current user and listed as they come. Without a `resource_type_id` the list is of concept
 * maps.
 */
#include "engine/requests/MapListRequest.h"

#include "engine/requests/StoredDocument.h"

namespace engine {

void MapListRequest::start()
{
    const int type = request()["resource_type_id"].toInt(resourceType::ConceptMap);
    const bool areMaps = type == resourceType::ConceptMap;
    auto filter = Value::object({ { "resource_type_id", type } });
    areMaps ? filter.set("learning_type_id", 9) : filter.set("user_id", "current");
    askMaybe(Ask::GET_RESOURCES, filter, [=, this](const Value& rows) {
        areMaps && !rows.isNothing() ? chooseMaps(rows) : finishWithList(rows);
    });
}

void MapListRequest::chooseMaps(const Value& rows)
{
    const auto maps = Value::list();
    const auto choose = [=, this](const Value& row, const Next& next) {
        // A map in the content is enough. For other rows the full resource is asked for, and the
        // row is kept when its launch file has a `local_file`.
        if (document::isMap(row["content"])) {
            Value(maps).append(row);
            return next();
        }
        askMaybe(Ask::RESOURCE_REQUEST, { { "resource", row["id"] }, { "callback", callback() } },
            [=](const Value& found) {
                if (assetOf(found.at(0), "launch_file")["local_file"].toBool())
                    Value(maps).append(row);
                next();
            });
    };
    forEach(rows, choose, [=, this] { finishWithList(maps); });
}

void MapListRequest::finishWithList(const Value& rows)
{
    finish({ { "cmd", request()["cmd"] }, { "listData", rows }, { "filterItems", nullptr } });
}

} // namespace engine
