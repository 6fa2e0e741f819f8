#pragma once

#include "runtime/looks/Theme.h"
#include "runtime/views/View.h"

#include <algorithm>
#include <cmath>

namespace runtime {

// Whether a press is meant for a view that may be smaller than a finger: on its touchArea(), or close by
// where no view of its class that lies beside it is nearer.
template <class V>
bool isInReach(const V& view, QPointF point)
{
    const auto finger = view.toStage(point);
    const auto areaOf = [](const V& each) {
        return each.stageTransform().mapRect(each.touchArea());
    };
    const auto distanceTo = [finger](const QRectF& area) {
        return std::hypot(std::max({ area.left() - finger.x(), 0.0, finger.x() - area.right() }),
            std::max({ area.top() - finger.y(), 0.0, finger.y() - area.bottom() }));
    };
    const auto area = areaOf(view);
    const auto distance = distanceTo(area);
    if (distance == 0 || area.isEmpty())
        return !area.isEmpty();
    if (distance > (theme::Touch - std::min(area.width(), area.height())) / 2)
        return false;
    return std::ranges::none_of(view.parent()->children(), [&](const auto& sibling) {
        const auto* other = dynamic_cast<const V*>(sibling.get());
        const auto otherArea = other && other->isVisible() ? areaOf(*other) : QRectF();
        return !otherArea.isEmpty() && distanceTo(otherArea) < distance;
    });
}

} // namespace runtime
