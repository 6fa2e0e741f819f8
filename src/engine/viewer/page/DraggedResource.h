#pragma once

#include "runtime/looks/Theme.h"
#include "runtime/pictures/PictureSurface.h"
#include "runtime/views/DragDrop.h"

namespace engine {

// Drags a resource by its sign, on a ground that the sign can be read on. Whoever takes it finds
// "resource_id", "resource_type_id", "learning_type_id" and "title" in the data. No sign, no drag.
void dragResource(runtime::DragStartEvent& event, const runtime::Value& row,
    const runtime::PictureSurface& sign, QColor ground = runtime::theme::Graphite);

// What is dragged: rows under "itemsByIndex", or one resource as above. Each as { resource_id }.
runtime::Value draggedItems(const runtime::DragData& data);

} // namespace engine
