#include "engine/exercises/activity/ItemDisplay.h"

#include "runtime/looks/PlatePainter.h"

#include <algorithm>

namespace engine {

using namespace runtime;

QColor feedbackColor(Feedback feedback)
{
    switch (feedback) {
    case Feedback::Correct:
        return theme::rgb(0x9BFF9B);
    case Feedback::Wrong:
        return theme::rgb(0xFF7D7D);
    case Feedback::Solution:
        return theme::rgb(0xB6B4A7);
    case Feedback::Proposed:
        return theme::rgb(0xFFFFFF);
    case Feedback::None:
        break;
    }
    return {};
}

namespace {

constexpr std::pair<Feedback, const char*> Statuses[] = {
    { Feedback::None, "IN_PROGRESS" },
    { Feedback::Correct, "CORRECT" },
    { Feedback::Wrong, "INCORRECT" },
    { Feedback::Solution, "IS_SOLUTION" },
};

} // namespace

QString statusName(Feedback feedback)
{
    const auto* found
        = std::ranges::find(Statuses, feedback, [](const auto& status) { return status.first; });
    return found == std::end(Statuses) ? Statuses[0].second : found->second;
}

Feedback feedbackOf(const QString& status)
{
    const auto* found
        = std::ranges::find(Statuses, status, [](const auto& status) { return QString(status.second); });
    return found == std::end(Statuses) ? Feedback::None : found->first;
}

void ItemDisplay::showFeedback(Feedback feedback)
{
    if (std::exchange(_feedback, feedback) == feedback)
        return;
    feedbackChanged();
    redraw();
}

void ItemDisplay::placeInText(const QRectF& place)
{
    moveTo(place.x(), place.y());
    resizeTo(place.width(), place.height());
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

void ItemDisplay::drawBox(QPainter& painter) const
{
    const auto& style = item().styleOptions;
    auto edge = theme::rgb(style.borderColor);
    edge.setAlphaF(style.borderAlpha);
    drawPlate(painter, box(), boxColor(), style.borderRadius, { edge, style.borderWeight });
}

} // namespace engine
