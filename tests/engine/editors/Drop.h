/*
 * Simulates the drop of a resource at a point of the stage.
 */
#pragma once

#include "runtime/views/DragDrop.h"
#include "runtime/views/Stage.h"

namespace tests {

// As from the drawer, whose signs aren't there in tests.
inline void dropResource(runtime::Stage& stage, const runtime::Value& id, QPointF point)
{
    runtime::DragData data;
    data.set("resource_id", [id] { return id; });
    data.set("title", [] { return runtime::Value("<b>Une</b> ressource"); });
    // Climbs from the view at the point through its parents. The first that accepts Enter gets the
    // Drop; if none does, nothing happens.
    for (auto* place = stage.viewAt(point); place; place = place->parent()) {
        runtime::DragEvent enter(runtime::drag::Enter, point, data, nullptr);
        place->dispatch(enter);
        if (enter.isAccepted())
            return (void)place->dispatch(runtime::DragEvent(runtime::drag::Drop, point, data, nullptr));
    }
}

} // namespace tests
