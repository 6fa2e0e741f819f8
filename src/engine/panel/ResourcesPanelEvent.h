#pragma once

#include "engine/events/EngineEvent.h"

namespace engine::panel {

// What the parts of the resources panel say to its mediator and to the reader host.
class ResourcesPanelEvent : public EngineEvent<ResourcesPanelEvent> {
public:
    using EngineEvent::EngineEvent;

    ENGINE_EVENT(FILTERS_CHANGED);
    ENGINE_EVENT(PLAY_RESOURCE_REQUEST); // the row of the resource
    ENGINE_EVENT(TOGGLE_RESOURCES_PANEL); // { selected }
    ENGINE_EVENT(RESOURCES_DRAWER_REQUEST);
    ENGINE_EVENT(READYTOUSE_ADD_REQUEST); // { items }
    ENGINE_EVENT(READYTOUSE_REMOVE_REQUEST); // { items }
    ENGINE_EVENT(REFRESH_RESOURCE_HINT); // the user's resources have changed

    // To the reader host.
    ENGINE_EVENT(REMOVE_RESOURCE); // { id, cascade }
};

} // namespace engine::panel
