/*
 * Gives access to the one shared table of resource players.
 */
#pragma once

#include "engine/core/ResourcePlayers.h"

namespace engine {

const ResourcePlayers& allPlayers();

} // namespace engine
