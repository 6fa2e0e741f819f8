/*
 * Reads and writes drawings as requests of the controller, addressed by the page and the number of
 * the annotation set.
 */
#include "engine/core/DrawingStore.h"

#include "engine/requests/DrawingToolsDataRequest.h"
#include "engine/requests/DrawingToolsSetDataRequest.h"

using runtime::Value;

namespace engine {

void DrawingStore::load(const Value& resource)
{
    _place = Value::object({ { "target", resource }, { "order", _selected } });
    _controller.replaceRequest<DrawingToolsDataRequest>(_place.deepCopy());
}

void DrawingStore::save(const Value& place, const Value& document, Autosave::Answer answer)
{
    // A copy, so the document isn't written into the caller's place, which may serve for later
    // saves.
    auto drawing = place.deepCopy();
    drawing.set("data", document);
    _controller.registerRequest<DrawingToolsSetDataRequest>(
        drawing, [answer = std::move(answer)](const Value& stored) {
            if (answer)
                answer(stored.toBool());
        });
}

} // namespace engine
