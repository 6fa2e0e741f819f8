#pragma once

#include "runtime/events/Event.h"

namespace engine {

class PlayerFactory;
class ResourcesMediator;

// One kind of resource: how it is told from the others, and what opens it. What is opened is closed again by
// its own close button, and in the same way when the book is left.
//
// The rows stand in engine/AllPlayers.cpp. A new player is a folder of its own and its factory in its row:
//
//     { { "video" }, { 2 }, Open::OPEN_VIDEO_PLAYER_REQUEST, ClosesCalculator, makePlayer<VideoFactory> },
struct ResourcePlayer {
    using Open = void (ResourcesMediator::*)(const runtime::Value& play);
    enum Habit {
        Plain = 0,
        ClosesCalculator = 1,
        IsMadeAnew = 2, // for every opening
        IsHeard = 4, // one at a time
    };

    QStringList codes; // resource_type_code
    std::vector<int> ids; // resource_type_id, for what comes without a code
    runtime::EventType request;
    int habits = Plain;
    std::unique_ptr<PlayerFactory> (*make)() = nullptr; // none: nothing plays it yet
    Open open = nullptr; // in place of a player
};

template <class Factory>
std::unique_ptr<PlayerFactory> makePlayer()
{
    return std::make_unique<Factory>();
}

using ResourcePlayers = std::vector<ResourcePlayer>;

// What opens a resource, given as whatever row names it; none for types that aren't opened.
const ResourcePlayer* playerFor(const ResourcePlayers& players, const runtime::Value& resource);

} // namespace engine
