/*
 * Paints a view and what lies below it by walking the tree itself, without the scene. draw() sends
 * a view that needs an effect through paintAsOne(), with its area and a callback for the plain
 * content; others go straight to drawPlain(), which returns to draw() for each visible child.
 */
#include "runtime/views/TreePainter.h"

#include "runtime/events/Guard.h"
#include "runtime/views/FilterPainter.h"
#include "runtime/views/View.h"
#include "runtime/views/ViewEffect.h"

#include <QPainter>

namespace runtime {

void TreePainter::draw(View& view)
{
    if (ViewEffect::isNeeded(view))
        paintAsOne(_painter, areaOf(view), ViewEffect::blendingOf(view),
            [&](QPainter& inner) { TreePainter(inner).drawPlain(view); });
    else
        drawPlain(view);
}

// The result is in the view's own units. A clipped view ends at its box, but filters still widen
// it.
QRectF TreePainter::areaOf(const View& view)
{
    auto area = view.box();
    if (!view._clipped) {
        area |= view.drawnArea();
        for (const auto& child : view._children)
            area |= child->_visible ? child->transform().mapRect(areaOf(*child)) : QRectF();
    }
    return area.marginsAdded(filterMargins(view._filters));
}

void TreePainter::drawPlain(View& view)
{
    _painter.save();
    if (view._clipped)
        _painter.setClipRect(view.box(), Qt::IntersectClip);
    // Undoes what drawStill() sets, so native items and children start from the same painter
    // state.
    _painter.save();
    guarded("paint", [&] { view.drawStill(_painter); });
    _painter.restore();
    guarded("paint", [&] { view.drawNative(_painter); });
    for (const auto& child : view._children) {
        if (!child->_visible)
            continue;
        _painter.save();
        _painter.setTransform(child->transform(), true);
        draw(*child);
        _painter.restore();
    }
    _painter.restore();
}

} // namespace runtime
