#include "runtime/views/LastTap.h"

#include "runtime/views/Stage.h"

#include <QGuiApplication>
#include <QLineF>
#include <QStyleHints>

namespace runtime {
namespace {

constexpr double Near = 20;

bool isSeen(const View* view, const Stage& stage)
{
    if (!view || view->stage() != &stage)
        return false;
    while (view && view->isVisible())
        view = view->parent();
    return !view;
}

} // namespace

bool LastTap::takesAnother(const Stage& stage, QPointF point)
{
    const auto now = FrameClock::instance().now();
    const FrameClock::Milliseconds interval(QGuiApplication::styleHints()->mouseDoubleClickInterval());
    const bool isSecond = _hasHit && now - _time <= interval && QLineF(point, _point).length() < Near;
    if (isSecond && !isSeen(std::dynamic_pointer_cast<View>(_view.lock()).get(), stage))
        return false;

    auto* view = stage.viewAt(point);
    _hasHit = view;
    _view = view ? view->weak_from_this() : std::weak_ptr<Owner>();
    _time = now;
    _point = point;
    return true;
}

} // namespace runtime
