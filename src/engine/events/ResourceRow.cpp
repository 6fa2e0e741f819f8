/*
 * Tells resource rows from link rows by the fields they have.
 */
#include "engine/events/ResourceRow.h"

using runtime::Value;

namespace engine {

Value resourceIdOf(const Value& row)
{
    return row[row.has("resource_id") ? "resource_id" : "id"];
}

Value playOf(const Value& row)
{
    auto play = Value::object();
    for (const auto& [key, value] : row.entries())
        play.set(key, value);
    // Set after the copying, so a row with only id 7 gains resource_id 7, while a link's row keeps
    // the one it had.
    play.set("resource_id", resourceIdOf(row));
    return play;
}

bool isOwnResource(const Value& row)
{
    return row.has("user_id") && !row.has("target_id");
}

} // namespace engine
