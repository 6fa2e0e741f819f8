#include "engine/viewer/page/DraggedResource.h"

#include "runtime/components/Plate.h"

using namespace runtime;

namespace engine {

void dragResource(DragStartEvent& event, const Value& row, const PictureSurface& sign, QColor ground)
{
    if (!sign.picture())
        return;
    DragData data;
    for (const auto* format : { "resource_id", "resource_type_id", "learning_type_id" })
        data.set(format, [value = row[format]] { return value; });
    auto picture = std::make_shared<Plate>(ground, theme::Corner, Border{ theme::Hairline });
    picture->resizeTo(sign.width(), sign.height());
    picture->make<PictureSurface>(sign.picture())->fillParent();
    event.begin(data, picture, { 0.7 * sign.width(), 0.7 * sign.height() }); // the finger doesn't cover it
}

} // namespace engine
