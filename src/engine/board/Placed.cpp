/*
 * Works out the shown part of a page in a view's units, and the shortest way back into given
 * bounds.
 */
#include "engine/board/Placed.h"

#include <algorithm>

using namespace runtime;

namespace engine {

QRectF pageAround(const View& view)
{
    const auto* page = &view;
    while (page->parent() && !page->isClipped())
        page = page->parent();
    return view.stageTransform().inverted().mapRect(page->stageBox());
}

QPointF wayInside(const QRectF& area, const QRectF& bounds)
{
    // From 90 to 120 within 0 to 100 gives -20; the outer max lets the left or top bound win.
    return { std::max(bounds.left() - area.left(), std::min(0.0, bounds.right() - area.right())),
        std::max(bounds.top() - area.top(), std::min(0.0, bounds.bottom() - area.bottom())) };
}

} // namespace engine
