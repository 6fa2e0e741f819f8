/*
 * Finds the first row of the player table that matches a resource.
 */
#include "engine/core/ResourcePlayers.h"

#include <algorithm>

namespace engine {

const ResourcePlayer* playerFor(const ResourcePlayers& players, const runtime::Value& resource)
{
    const auto code = resource["resource_type_code"];
    const auto id = resource["resource_type_id"];
    const auto player = std::find_if(players.begin(), players.end(), [&](const ResourcePlayer& player) {
        // A code decides alone once it is present: an unlisted code with type 2 finds nothing,
        // even if some row lists 2.
        if (resource.has("resource_type_code"))
            return code.isText() && player.codes.contains(code.toText());
        return id.isNumber()
            && std::find(player.ids.begin(), player.ids.end(), id.toNumber()) != player.ids.end();
    });
    return player == players.end() ? nullptr : &*player;
}

} // namespace engine
