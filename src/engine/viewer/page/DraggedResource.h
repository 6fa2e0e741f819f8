#pragma once

#include "runtime/looks/Theme.h"
#include "runtime/pictures/PictureSurface.h"
#include "runtime/views/DragDrop.h"

namespace engine {

// Drags a resource by its sign, on a ground that the sign can be read on. Whoever takes it finds
// "resource_id", "resource_type_id" and "learning_type_id" in the data. No sign, no drag.
void dragResource(runtime::DragStartEvent& event, const runtime::Value& row,
    const runtime::PictureSurface& sign, QColor ground = runtime::theme::Graphite);

} // namespace engine
