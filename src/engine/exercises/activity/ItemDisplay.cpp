#include "engine/exercises/activity/ItemDisplay.h"

#include "runtime/looks/PlatePainter.h"

namespace engine {

using namespace runtime;

void ItemDisplay::showFeedback(Feedback feedback)
{
    if (std::exchange(_feedback, feedback) != feedback)
        redraw();
}

void ItemDisplay::showReport(double badgeRoom)
{
    showFeedback(Feedback::None);
    if (std::exchange(_badgeRoom, badgeRoom) == badgeRoom)
        return;
    parent()->invalidateSize();
    parent()->invalidateLayout();
}

void ItemDisplay::placeInText(const QRectF& place)
{
    moveTo(place.topLeft());
    resizeTo(place.size());
}

void ItemDisplay::placeByStyle()
{
    const auto& style = item().styleOptions;
    moveTo(isSet(style.x) ? style.x : 0, isSet(style.y) ? style.y : 0);
    setWidth(style.width);
    setHeight(style.height);
    setRotation(style.rotation);
}

QColor ItemDisplay::boxColor() const
{
    constexpr double LeastVisible = 0.4; // a transparent item shows its feedback all the same

    const auto& style = item().styleOptions;
    const bool isJudged = _feedback != Feedback::None;
    auto color = isJudged ? feedbackColor(_feedback) : theme::rgb(style.backgroundColor);
    color.setAlphaF(isJudged && style.backgroundAlpha == 0 ? LeastVisible : style.backgroundAlpha);
    return color;
}

void ItemDisplay::drawBox(QPainter& painter, const QRectF& area, const Corners& corners) const
{
    const auto& style = item().styleOptions;
    auto edge = theme::rgb(style.borderColor);
    edge.setAlphaF(style.borderAlpha);
    drawPlate(painter, area, boxColor(), corners, { edge, style.borderWeight });
}

} // namespace engine
