/*
 * Files each drawing under a pair of resource and annotation set, and keeps the pair of the last
 * load, so that work can be matched with the place it came from.
 */
#include "engine/players/base/DrawingStore.h"

#include "engine/requests/DrawingToolsDataRequest.h"
#include "engine/requests/DrawingToolsSetDataRequest.h"

using runtime::Value;

namespace engine {

Value DrawingStore::placeOf(const Value& resource) const
{
    return Value::object({ { "target", resource }, { "order", _selected } });
}

bool DrawingStore::hasLoaded(const Value& resource) const
{
    return _place.isDeepEqual(placeOf(resource));
}

void DrawingStore::load(const Value& resource)
{
    _place = placeOf(resource);
    _controller.replaceRequest<DrawingToolsDataRequest>(_place.deepCopy());
}

void DrawingStore::save(const Value& place, const Value& document, Autosave::Answer answer)
{
    auto drawing = place.deepCopy();
    // The document goes into the copy, so the caller's place keeps just target and order.
    drawing.set("data", document);
    _controller.registerRequest<DrawingToolsSetDataRequest>(
        drawing, [answer = std::move(answer)](const Value& stored) {
            if (answer)
                answer(stored.toBool());
        });
}

} // namespace engine
