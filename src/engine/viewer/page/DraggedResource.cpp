/*
 * Packs a resource into drag data and reads dragged data back. dragResource() sets one value for
 * each format and shows a copy of the sign on a plate; draggedItems() brings several rows or a
 * single resource into the same list form.
 */
#include "engine/viewer/page/DraggedResource.h"

#include "engine/events/ResourceRow.h"
#include "runtime/components/Plate.h"

using namespace runtime;

namespace engine {

void dragResource(DragStartEvent& event, const Value& row, const PictureSurface& sign, QColor ground)
{
    if (!sign.picture())
        return;
    DragData data;
    // Each function holds its own value and doesn't depend on `row`, which is a reference.
    for (const auto* format : { "resource_id", "resource_type_id", "learning_type_id", "title" })
        data.set(format, [value = row[format]] { return value; });
    auto picture = std::make_shared<Plate>(ground, theme::Corner, Border{ theme::Hairline });
    picture->resizeTo(sign.size());
    picture->make<PictureSurface>(sign.picture())->fillParent();
    event.begin(data, picture, { 0.7 * sign.width(), 0.7 * sign.height() }); // the finger doesn't cover it
}

Value draggedItems(const DragData& data)
{
    auto items = Value::list();
    const auto add = [&items](const Value& resource) {
        items.append(Value::object({ { "resource_id", resource } }));
    };
    const auto rows = data.value("itemsByIndex");
    for (const auto& row : rows.items())
        add(resourceIdOf(row));
    // "itemsByIndex" goes first: even an empty list there keeps the single resource out.
    if (const auto resource = data.value("resource_id"); rows.isUndefined() && !resource.isNothing())
        add(resource);
    return items;
}

} // namespace engine
