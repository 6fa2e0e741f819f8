#include "runtime/views/Fingers.h"

#include "runtime/views/Stage.h"

#include <QLineF>
#include <QTouchEvent>

#include <algorithm>

namespace runtime {

void Fingers::touch(const QTouchEvent& event)
{
    const auto before = _places;
    for (const auto& point : event.points()) {
        if (point.state() == QEventPoint::Released)
            _places.erase(point.id());
        else
            _places[point.id()] = point.scenePosition();
    }
    if (event.type() == QEvent::TouchCancel || event.type() == QEvent::TouchEnd)
        _places.clear();

    if (_places.size() >= 2) {
        pinch(before);
    } else if (!_isPinching) {
        follow(event);
    } else if (_places.empty()) { // a finger that stays on the glass after a pinch presses nothing
        _isPinching = false;
        _stage.dispatch(PinchEvent(gesture::PinchEnd, _stage.pointerPoint(), 1, {}));
    }
}

void Fingers::follow(const QTouchEvent& event)
{
    if (event.type() == QEvent::TouchCancel)
        return _stage.takeOverPress();
    if (event.points().isEmpty())
        return;

    const auto point = event.points().first().scenePosition();
    if (event.type() == QEvent::TouchBegin) {
        _stage.press(point);
    } else if (_places.empty()) {
        _stage.release(point);
        _stage.leave();
    } else {
        _stage.move(point);
    }
}

void Fingers::pinch(const Places& before)
{
    _stage.takeOverPress();
    const auto a = _places.begin()->first, b = std::next(_places.begin())->first;
    if (!std::exchange(_isPinching, true) || !before.contains(a) || !before.contains(b))
        return;

    const QLineF now(_places.at(a), _places.at(b)), then(before.at(a), before.at(b));
    auto* target = _stage.viewAt(now.center());
    (target ? target : &_stage)
        ->dispatch(PinchEvent(gesture::Pinch, now.center(), now.length() / std::max(1.0, then.length()),
            now.center() - then.center()));
}

} // namespace runtime
