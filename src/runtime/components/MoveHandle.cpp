/*
 * Starts a drag when the view or one of its grips is pressed, and pulls the view back into its
 * parent's box after the parent was resized.
 */
#include "runtime/components/MoveHandle.h"

#include "runtime/components/Button.h"
#include "runtime/components/EditableText.h"
#include "runtime/events/FrameClock.h"

namespace runtime {

MoveHandle::MoveHandle(View& view)
    : _view(view)
{
    view.listen(pointer::Press, this, &MoveHandle::begin);
    view.listen(view::AddedToStage, this, &MoveHandle::followParent);
    if (view.stage())
        followParent();
}

void MoveHandle::addGrip(View& grip)
{
    _view.unlistenAll(pointer::Press, this);
    grip.listen(pointer::Press, this, &MoveHandle::begin);
}

void MoveHandle::begin(const PointerEvent& press)
{
    // Goes from what was pressed up to the view; a button or editable text on the way keeps the
    // press.
    for (auto* place = press.targetAs<View>(); place && place != &_view; place = place->parent()) {
        if (dynamic_cast<Button*>(place) || dynamic_cast<EditableText*>(place))
            return;
    }
    _drag.carry(press, _bounds ? _bounds() : QRectF());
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
    // The call comes later, when the view may have no parent any more.
    auto* parent = _view.parent();
    if (!parent)
        return;
    parent->validateNow();
    // A move by nothing: only the clamping to the parent's box takes effect.
    Standing(_view).moveBy({}, parent->box());
}

} // namespace runtime
