/*
 * Stores a concept map's document as the content of a resource, with the title from its `name`.
 * The `id` inside the document decides between update and add.
 */
#include "engine/requests/MapSetDataRequest.h"

namespace engine {

void MapSetDataRequest::start()
{
    const auto map = (request().isObject() ? request()["xml"] : request()).toXml();
    if (!map)
        return finish(nullptr);

    const int id = map->childText(u"id").toInt();
    auto info = Value::object({ { "content", map->write() }, { "title", map->childText(u"name") } });
    // An empty id or one that isn't a number reads as 0, which adds a new map.
    if (id > 0) {
        info.set("id", id);
        return ask(Ask::UPDATE_RESOURCE, info,
            [this, id](const Value& changed) { finish(changed.toBool() ? Value(id) : nullptr); });
    }
    info.set("resource_type", "cmap");
    info.set("learning_type", "cmap");
    ask(Ask::ADD_RESOURCE, withGiven(info, { "target" }), [this](const Value& id) { finish(id); });
}

} // namespace engine
