#include "runtime/views/TreePainter.h"

#include "runtime/events/Guard.h"
#include "runtime/views/FilterPainter.h"
#include "runtime/views/View.h"
#include "runtime/views/ViewEffect.h"

#include <QPainter>

#include <cmath>

namespace runtime {

void TreePainter::draw(View& view)
{
    if (ViewEffect::isNeeded(view))
        drawAsPicture(view);
    else
        drawPlain(view);
}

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

void TreePainter::drawAsPicture(View& view)
{
    const auto world = _painter.worldTransform();
    const auto scale = std::hypot(world.m11(), world.m12()) * _painter.device()->devicePixelRatioF();
    const auto area = areaOf(view);
    QImage picture((area.size() * scale).toSize().expandedTo({ 1, 1 }), QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    {
        QPainter inner(&picture);
        inner.setRenderHints(_painter.renderHints());
        inner.scale(scale, scale);
        inner.translate(-area.topLeft());
        TreePainter(inner).drawPlain(view);
    }
    applyFilters(picture, view._filters, scale);

    _painter.save();
    _painter.setOpacity(_painter.opacity() * view._alpha);
    if (view._multiplied)
        _painter.setCompositionMode(QPainter::CompositionMode_Multiply);
    _painter.drawImage(area, picture);
    _painter.restore();
}

} // namespace runtime
