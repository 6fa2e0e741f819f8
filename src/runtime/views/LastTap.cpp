#include "runtime/views/LastTap.h"

#include "runtime/views/DoubleTap.h"
#include "runtime/views/Stage.h"
#include "runtime/views/StageScene.h"

#include <QLineF>

namespace runtime {
namespace {

constexpr double Near = 20;

bool isNear(QPointF a, QPointF b)
{
    return QLineF(a, b).length() < Near;
}

bool isSeen(const View* view, const Stage& stage)
{
    if (!view || view->stage() != &stage)
        return false;
    while (view && view->isVisible())
        view = view->parent();
    return !view;
}

} // namespace

bool LastTap::takesAnother(const Stage& stage, QPointF point, quint64 pressed)
{
    const auto now = FrameClock::instance().now();
    const auto interval = doubleTapTime();
    // While a book opens on a slow device, the second tap waits to be heard.
    const bool isQuick = now - _time <= interval || pressed - _pressed <= quint64(interval.count());
    const auto place = windowTransform(stage).map(point);
    const bool isSecond = _hasHit && isQuick && isNear(place, _place);
    if (isSecond && !(isNear(point, _point) && isStillThere(stage)))
        return false;

    auto* view = stage.viewAt(point);
    _hasHit = view;
    _view = view ? view->weak_from_this() : std::weak_ptr<Owner>();
    _time = now;
    _pressed = pressed;
    _place = place;
    _point = point;
    _spot = view ? view->fromStage(point) : QPointF();
    return true;
}

void LastTap::lift(QPointF point)
{
    // A finger that drags takes things away by itself, and may come back for the next one.
    _hasHit = _hasHit && isNear(point, _point);
}

// A small button may be pressed beside its box, and a large page is still there after a step aside.
bool LastTap::isStillThere(const Stage& stage) const
{
    const auto view = std::dynamic_pointer_cast<View>(_view.lock());
    return isSeen(view.get(), stage)
        && (isNear(view->toStage(_spot), _point) || view->box().contains(view->fromStage(_point)));
}

} // namespace runtime
