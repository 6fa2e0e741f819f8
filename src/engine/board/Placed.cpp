#include "engine/board/Placed.h"

using namespace runtime;

namespace engine {

QRectF pageAround(const View& view)
{
    const auto* page = &view;
    while (page->parent() && !page->isClipped())
        page = page->parent();
    return view.stageTransform().inverted().mapRect(page->stageBox());
}

} // namespace engine
