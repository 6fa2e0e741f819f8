#include "runtime/components/MoveHandle.h"

#include "runtime/components/Button.h"
#include "runtime/components/EditableText.h"

namespace runtime {

static WishChange::Length shifted(double place, double by)
{
    return isSet(place) ? WishChange::Length(place + by) : std::nullopt;
}

MoveHandle::MoveHandle(View& view)
    : _view(view)
{
    view.listen(pointer::Press, this, [this](Event& event) { begin(static_cast<PointerEvent&>(event)); });
}

void MoveHandle::begin(const PointerEvent& press)
{
    for (auto* place = press.targetAs<View>(); place && place != &_view; place = place->parent()) {
        if (dynamic_cast<Button*>(place) || dynamic_cast<EditableText*>(place))
            return;
    }
    const auto moved = [this, before = _view.wish(), place = QPointF(_view.x(), _view.y()),
                           start = press.pointIn(*_view.parent())](const PointerEvent& move) {
        const auto by = move.pointIn(*_view.parent()) - start;
        if (!before.hasPlace())
            return _view.moveTo(place.x() + by.x(), place.y() + by.y());
        _view.wish({ .left = shifted(before.left, by.x()),
            .right = shifted(before.right, -by.x()),
            .top = shifted(before.top, by.y()),
            .bottom = shifted(before.bottom, -by.y()),
            .horizontalCenter = shifted(before.horizontalCenter, by.x()),
            .verticalCenter = shifted(before.verticalCenter, by.y()) });
    };
    _drag = std::make_unique<PointerDrag>(*_view.stage(), moved, [this](PointerEvent&) { _drag.reset(); });
}

} // namespace runtime
