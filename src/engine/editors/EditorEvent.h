#pragma once

#include "engine/events/EngineEvent.h"

namespace engine::editors {

// What the editors of maps, slides and lessons say. From a sheet they climb to the editor that holds it; from
// there they go to its host alone.
class EditorEvent : public EngineEvent<EditorEvent> {
public:
    using EngineEvent::EngineEvent;

    // To the host.
    ENGINE_EVENT(REQUEST_DATA); // { cmd, … }: a command, answered by Editor::setReturnData()
    ENGINE_EVENT(SEND_DATA); // { cmd, … }: something to store
    ENGINE_EVENT(SHOW_RESOURCE); // { resourceId }
    ENGINE_EVENT(OPEN_RESOURCES_PANEL);
    ENGINE_EVENT(CHANGED); // by the user: there is something to store
    ENGINE_EVENT(READY); // all pictures of a sheet are there, or never will be
    ENGINE_EVENT(BEGIN_EXPORT_PDF);
    ENGINE_EVENT(END_EXPORT_PDF); // { url }: a file that another application is to open

    // Inside an editor.
    ENGINE_EVENT(REQUEST_RESOURCE_DATA); // { nodeId, resourceId, resourceCode }
    ENGINE_EVENT(NEW_RESOURCE);
};

// Whether a document is written or only read and played.
namespace displayMode {
inline const QString Author = "TOOL_AUTHOR_MODE";
inline const QString View = "TOOL_VIEW_MODE";
} // namespace displayMode

} // namespace engine::editors
