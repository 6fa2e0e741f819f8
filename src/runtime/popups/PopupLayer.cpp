#include "runtime/popups/PopupLayer.h"

#include "runtime/popups/Fade.h"
#include "runtime/views/Stage.h"

#include <QWidget>

#include <algorithm>

namespace runtime {

PopupLayer& PopupLayer::of(Stage& stage)
{
    for (const auto& view : stage.overlay().children()) {
        if (auto* layer = dynamic_cast<PopupLayer*>(view.get()))
            return *layer;
    }
    auto layer = stage.overlay().make<PopupLayer>();
    layer->fillParent();
    return *layer;
}

void PopupLayer::joinedStage()
{
    // Before everybody else: whoever hears the press finds the menus closed already.
    const ListenOptions first{ .priority = 1000, .capture = true };
    stage()->listen(pointer::Press, this, &PopupLayer::onPress, first);
    stage()->listen(key::Back, this, &PopupLayer::onBack, first);
    listen(pointer::Press, this, &PopupLayer::onPress, first); // those in a popup end here
    // In a window that turns, what a menu stands at may find its place later than the menu.
    stage()->listen(view::UpdateComplete, this, &PopupLayer::invalidateLayout);
}

bool PopupLayer::isSeen() const
{
    return stage() && stage()->window();
}

void PopupLayer::show(const std::shared_ptr<Popup>& popup)
{
    if (popup->isModal()) {
        stage()->setFocus(nullptr); // ends and commits an edit beneath
        auto shade = make<Shade>(*popup);
        if (isSeen())
            shade->fadeIn();
    }
    add(popup);
    if (popup->isModal())
        dispatch(CoverChange);

    // Measured and in its place before anybody sees it.
    place(*this, { {}, stage()->size() });
    validateNow();
    if (isSeen())
        fadeIn(*popup);
}

void PopupLayer::drop(Popup& popup)
{
    if (isSeen() && popup.stage() && popup.isVisible())
        make<AfterImage>(popup, stage()->window()->devicePixelRatioF())->fadeAway();
    remove(&popup);

    const auto all = children();
    for (const auto& view : all) {
        auto* shade = dynamic_cast<Shade*>(view.get());
        if (!shade || !shade->isOf(popup))
            continue;
        if (isSeen())
            shade->fadeAway();
        else
            remove(shade);
    }
    if (popup.isModal())
        dispatch(CoverChange);
}

EventDispatcher* PopupLayer::eventParent(const Event& event) const
{
    return event.type() == pointer::Press ? nullptr : View::eventParent(event);
}

void PopupLayer::layOut(QSizeF size)
{
    View::layOut(size);
    for (const auto& popup : popups()) {
        // One that is larger than the window keeps its first lines in sight.
        const auto room = size / popup->scaleX();
        if (popup->width() > room.width() || popup->height() > room.height())
            place(*popup,
                { { std::max(0.0, popup->x()), std::max(0.0, popup->y()) }, popup->size().boundedTo(room) });
        popup->settle(size);
    }
}

bool PopupLayer::covers(const View& view) const
{
    return std::ranges::any_of(
        popups(), [&](const auto& popup) { return popup->isModal() && !popup->holds(&view); });
}

std::vector<std::shared_ptr<Popup>> PopupLayer::popups() const
{
    std::vector<std::shared_ptr<Popup>> popups;
    for (const auto& view : children()) {
        if (auto popup = std::dynamic_pointer_cast<Popup>(view))
            popups.insert(popups.begin(), std::move(popup));
    }
    return popups;
}

void PopupLayer::onPress(PointerEvent& press)
{
    const auto* pressed = press.targetAs<View>();
    for (const auto& popup : popups()) {
        if (popup->isOpen() && !popup->holds(pressed))
            popup->pressedOutside(press);
    }
}

// The back key leaves what lies on top: a menu or a dialog, before the screen beneath.
void PopupLayer::onBack(KeyEvent& event)
{
    const auto all = popups();
    const auto top = std::find_if(
        all.begin(), all.end(), [](const auto& popup) { return popup->isModal() || popup->closesOutside(); });
    if (top == all.end())
        return;
    event.preventDefault();
    event.stopImmediatePropagation();
    (*top)->back();
}

} // namespace runtime
