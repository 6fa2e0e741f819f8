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

bool DrawingStore::save(const Value& document)
{
    if (_place.isNothing() || document.isNothing())
        return false;
    auto drawing = _place.deepCopy();
    drawing.set("data", document);
    _controller.registerRequest<DrawingToolsSetDataRequest>(drawing);
    return true;
}

} // namespace engine
