/*
 * Runs the life of a popup: open() remembers the owner, hands the popup to the layer of its stage
 * and reports Open; close() takes it back and reports Close. The owner is held weakly. Though the
 * popup lies in the layer, most of its events climb to the owner, and holds() follows the same
 * link.
 */
#include "runtime/popups/Popup.h"

#include "runtime/popups/PopupLayer.h"
#include "runtime/popups/PopupSkins.h"
#include "runtime/views/Stage.h"

#include <algorithm>

namespace runtime {

Popup::Popup()
{
    addPopupSkins();
    centerInParent();
}

Popup::~Popup() = default;

View* Popup::owner() const
{
    return dynamic_cast<View*>(_owner.lock().get());
}

void Popup::open(View& owner, bool modal)
{
    if (_isOpen)
        return;
    if (!owner.stage()) {
        qWarning("A popup needs an owner on the stage");
        return;
    }
    _owner = owner.weak_from_this();
    _isOpen = true;
    _isModal = modal;
    invalidateSkinState();
    owner.listen(view::RemovedFromStage, this, [this] { close(); });

    PopupLayer::of(*owner.stage()).show(self<Popup>());
    // Showing lays out and sends events, in which a listener may have closed the popup already.
    if (_isOpen)
        dispatch(popup::Open);
}

void Popup::growLike(const View& owner)
{
    // An owner drawn at 1.5 gives 1.5, one at 0.8 gives 1.
    setScale(std::max(1.0, owner.stageTransform().m11()));
}

void Popup::close(bool commit, Value data)
{
    // Cleared first, because dropping the popup below takes it off the stage and leftStage() calls
    // close() again; Close is thus sent once.
    if (!std::exchange(_isOpen, false))
        return;
    // The layer may have the last reference; without this one the popup could be gone before Close
    // is sent.
    const auto hold = weak_from_this().lock();
    if (auto* opener = owner())
        opener->unlistenAll(view::RemovedFromStage, this);
    if (auto* layer = dynamic_cast<PopupLayer*>(parent()))
        layer->drop(*this);
    invalidateSkinState();
    dispatch(popup::Close, Value::object({ { "commit", commit }, { "data", std::move(data) } }));
}

void Popup::leftStage()
{
    close(); // taken away by other hands
}

bool Popup::holds(const View* view) const
{
    while (view && view != this) {
        const auto* other = dynamic_cast<const Popup*>(view);
        // Steps from another popup to its owner, not to the layer: a menu opened from a dialog
        // counts as held by the dialog.
        view = other ? other->owner() : view->parent();
    }
    return view == this;
}

EventDispatcher* Popup::eventParent(const Event& event) const
{
    if (event.type() == pointer::Press)
        return parent(); // the layer of the popups, which passes no press on
    if (dynamic_cast<const PointerEvent*>(&event) || dynamic_cast<const PinchEvent*>(&event))
        return stage();
    // Climbing to an owner inside this popup would lead back here without end.
    return contains(owner()) ? nullptr : owner(); // it may have been put inside since the popup closed
}

void Popup::pressedOutside(PointerEvent& press)
{
    PointerEvent event(popup::PressOutside, press.stagePoint(), press.modifiers(), false);
    if (dispatch(event) && _closesOutside)
        close();
}

QString Popup::skinState() const
{
    if (_isOpen)
        return Container::skinState();
    return isEnabled() ? QStringLiteral("closed") : QStringLiteral("disabledAndClosed");
}

} // namespace runtime
