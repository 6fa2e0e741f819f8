/*
 * Turns touch events into calls on the stage: press, move and release for one finger, begin, step
 * and end for two. The places are brought up to date first, and the copy from before tells a new
 * finger from one that stayed. The pressing finger is followed next, so that its release is
 * reported before a pinch or a new press is looked at.
 */
#include "runtime/views/Fingers.h"

#include "runtime/views/Stage.h"

#include <QLineF>
#include <QTouchEvent>

#include <algorithm>

namespace runtime {

void Fingers::touch(const QTouchEvent& event)
{
    if (event.type() == QEvent::TouchCancel)
        return cancel();

    const auto before = _places;
    for (const auto& point : event.points()) {
        if (point.state() == QEventPoint::Released)
            _places.erase(point.id());
        else if (point.state() == QEventPoint::Pressed || _places.contains(point.id()))
            _places[point.id()] = point.scenePosition();
    }

    if (_pressing)
        follow(event);
    if (_places.size() >= 2)
        pinch(before);
    else if (std::exchange(_isPinching, false))
        _stage.endPinch();
    else if (_places.size() == 1 && !before.contains(_places.begin()->first))
        press(event.timestamp()); // one that stays on the glass after a pinch presses nothing
}

void Fingers::cancel()
{
    _places.clear();
    if (std::exchange(_isPinching, false))
        _stage.endPinch();
    if (std::exchange(_pressing, std::nullopt))
        _stage.cancelPress();
}

void Fingers::press(quint64 time)
{
    const auto& [finger, place] = *_places.begin();
    // A refused finger stays among the places without pressing, so a second one can still begin a
    // pinch with it.
    if (!_lastTap.takesAnother(_stage, place, time))
        return;
    _pressing = finger;
    _stage.press(place);
}

void Fingers::follow(const QTouchEvent& event)
{
    const auto& points = event.points();
    const auto point = std::find_if(
        points.begin(), points.end(), [this](const QEventPoint& point) { return point.id() == *_pressing; });
    if (point == points.end())
        return;
    if (point->state() != QEventPoint::Released)
        return _stage.move(point->scenePosition());
    _pressing.reset();
    _lastTap.lift(point->scenePosition());
    _stage.release(point->scenePosition());
    _stage.leave();
}

void Fingers::pinch(const Places& before)
{
    const auto a = _places.begin()->first, b = std::next(_places.begin())->first;
    const QLineF now(_places.at(a), _places.at(b));
    // Where the stage declines, later moves of the forgotten fingers are ignored; when none
    // presses, both are forgotten.
    if (!_isPinching) {
        _isPinching = _stage.beginPinch(now.center());
        if (_isPinching)
            _pressing.reset();
        else // the palm of a hand that draws isn't there until it has left
            std::erase_if(_places, [this](const auto& place) { return place.first != _pressing; });
        return;
    }
    // A new finger 0 beside 1 and 2 makes the pair 0 and 1, which has no earlier distance to
    // compare with.
    if (!before.contains(a) || !before.contains(b))
        return;
    const QLineF then(before.at(a), before.at(b));
    // From 100 to 150 apart gives 1.5; the bound keeps fingers on one spot from dividing by zero.
    _stage.stepPinch(now.center(), now.length() / std::max(1.0, then.length()), now.center() - then.center());
}

} // namespace runtime
