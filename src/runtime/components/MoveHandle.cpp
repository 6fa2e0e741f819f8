#include "runtime/components/MoveHandle.h"

#include "runtime/components/Button.h"
#include "runtime/components/EditableText.h"
#include "runtime/events/FrameClock.h"

namespace runtime {

static WishChange::Length shifted(double place, double by)
{
    return isSet(place) ? WishChange::Length(place + by) : std::nullopt;
}

MoveHandle::MoveHandle(View& view)
    : _view(view)
{
    view.listen(pointer::Press, this, [this](Event& event) { begin(static_cast<PointerEvent&>(event)); });
    view.listen(view::AddedToStage, this, &MoveHandle::followParent);
    view.listen(view::RemovedFromStage, this, [this] { _drag.reset(); }); // the finger may still be down
    if (view.stage())
        followParent();
}

void MoveHandle::begin(const PointerEvent& press)
{
    for (auto* place = press.targetAs<View>(); place && place != &_view; place = place->parent()) {
        if (dynamic_cast<Button*>(place) || dynamic_cast<EditableText*>(place))
            return;
    }
    const auto moved = [this, before = _view.wish(), corner = QPointF(_view.x(), _view.y()),
                           start = press.pointIn(*_view.parent())](const PointerEvent& move) {
        shift(before, corner, move.pointIn(*_view.parent()) - start);
    };
    _drag = std::make_unique<PointerDrag>(*_view.stage(), moved, [this](PointerEvent&) { _drag.reset(); });
}

void MoveHandle::followParent()
{
    _view.parent()->listen(view::Resize, this, &MoveHandle::onTurned);
}

void MoveHandle::onTurned()
{
    FrameClock::instance().callLater(*this, [this] { keepInside(); });
}

void MoveHandle::keepInside()
{
    auto* parent = _view.parent();
    if (!parent)
        return;
    parent->validateNow();
    const auto area = _view.transform().mapRect(_view.box());
    const QPointF corner(std::max(0.0, std::min(area.x(), parent->width() - area.width())),
        std::max(0.0, std::min(area.y(), parent->height() - area.height())));
    if (corner != area.topLeft())
        shift(_view.wish(), { _view.x(), _view.y() }, corner - area.topLeft());
}

void MoveHandle::shift(const LayoutWish& wish, QPointF corner, QPointF by)
{
    if (!wish.hasPlace())
        return _view.moveTo(corner.x() + by.x(), corner.y() + by.y());
    _view.wish({ .left = shifted(wish.left, by.x()),
        .right = shifted(wish.right, -by.x()),
        .top = shifted(wish.top, by.y()),
        .bottom = shifted(wish.bottom, -by.y()),
        .horizontalCenter = shifted(wish.horizontalCenter, by.x()),
        .verticalCenter = shifted(wish.verticalCenter, by.y()) });
}

} // namespace runtime
