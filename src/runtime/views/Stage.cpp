/*
 * Turns pointer, pinch and key input into events for a tree of views. A press finds its view with
 * findAt() and settles the focus; moves may turn it into a drag; a release sends Release, Lift and
 * perhaps Click, in that order. _finger tells whether the press still runs or a scroller, gesture
 * or drag has taken it over. Handlers may remove views or call back into the stage, so state
 * changes before events go out, and views are remembered weakly and looked up again. Only _focus
 * is a bare pointer, which forget() clears.
 */
#include "runtime/views/Stage.h"

#include "runtime/views/DoubleTap.h"
#include "runtime/views/RunningDrag.h"
#include "runtime/views/StageScene.h"
#include "runtime/views/ViewNode.h"

#include <QApplication>
#include <QKeyEvent>

#include <algorithm>
#include <cmath>

namespace runtime {
namespace {

constexpr double DragStart = 6; // pixels that a finger may slip, across or down

// Each axis counts by itself: a slip of (6, 6) is still a tap, (7, 0) isn't.
bool isTap(QPointF slip)
{
    return std::abs(slip.x()) <= DragStart && std::abs(slip.y()) <= DragStart;
}

std::vector<Stage*>& stages()
{
    static std::vector<Stage*> all;
    return all;
}

void updateAllStages()
{
    const auto all = stages();
    for (auto* stage : all)
        stage->update();
}

// Null once the view has gone. The bare pointer keeps nothing alive, so look it up again after a
// handler has run.
View* viewOf(const std::weak_ptr<Owner>& weak)
{
    return dynamic_cast<View*>(weak.lock().get());
}

// The view itself comes first and the root last; null gives an empty way.
std::vector<std::weak_ptr<Owner>> wayUp(View* view)
{
    std::vector<std::weak_ptr<Owner>> way;
    for (; view; view = view->parent())
        way.push_back(view->weak_from_this());
    return way;
}

bool hearsKeys(const View& view, const Stage& stage) // on it, with nothing from there up hidden or disabled
{
    // The loop reaches null only if it has passed the root, so a single hidden or disabled parent
    // is enough for a no. The stage is compared as well, because a detached branch has a root,
    // too.
    const auto* place = &view;
    while (place && place->isVisible() && place->isEnabled())
        place = place->parent();
    return !place && view.stage() == &stage;
}

bool holds(const std::vector<std::weak_ptr<Owner>>& way, const View* view)
{
    return std::any_of(way.begin(), way.end(), [view](const auto& weak) { return viewOf(weak) == view; });
}

} // namespace

QPointF PointerEvent::pointIn(const View& view) const
{
    return view.fromStage(_stagePoint);
}

std::shared_ptr<Stage> Stage::create(QSizeF size)
{
    auto stage = std::shared_ptr<Stage>(new Stage(size));
    // Set up here and not in the constructor, where weak_from_this() is still empty.
    stage->_stage = stage.get();
    stage->_scene->addItem(stage->graphicsItem());
    stage->_content = stage->make<View>();
    stage->_overlay = stage->make<View>();
    stage->_content->fillParent();
    stage->_overlay->fillParent();
    stage->setStageSize(size);
    return stage;
}

Stage::Stage(QSizeF size)
    : _scene(std::make_unique<StageScene>(*this))
{
    stages().push_back(this);
    // All stages share one clock, so its one callback goes through the list of stages.
    FrameClock::instance().setUpdate(updateAllStages);
}

Stage::~Stage()
{
    std::erase(stages(), this);
    // Views may outlive the stage: they leave it before the scene goes, the content first, which may still
    // ask what lies over it.
    remove(_content.get());
    removeChildren();
    _content.reset();
    _overlay.reset();
    // A QGraphicsScene deletes the items it still holds when it goes, so the stage's own is taken
    // out first.
    _scene->removeItem(graphicsItem());
}

void Stage::openWindow(const QString& title)
{
    if (!_window)
        _window = std::make_unique<StageWindow>(*this);
    _window->setWindowTitle(title);
    _window->resize(size().toSize());
    _window->show();
}

QWidget* Stage::window() const
{
    return _window.get();
}

void Stage::setStageSize(QSizeF size)
{
    _scene->setSceneRect(QRectF({ 0, 0 }, size));
    resizeTo(size);
    requestUpdate();
}

void Stage::requestUpdate()
{
    FrameClock::instance().requestUpdate();
}

void Stage::update()
{
    validateNow();
    if (!_window)
        return;
    if (_finger == Finger::Up) // or it would lift from something else than it has pressed
        _window->clearField();
    // The scene takes note of what has moved in an event of its own. A window that is painted before that
    // forgets to clean the place where it was.
    QCoreApplication::sendPostedEvents(_scene.get(), QEvent::MetaCall);
}

void Stage::showNow()
{
    update();
    if (_window)
        QCoreApplication::sendPostedEvents(_window.get(), QEvent::UpdateRequest); // what isn't painted yet
}

// ---- Who is pressed

View* Stage::viewAt(QPointF point) const
{
    bool blocked = false;
    return findAt(const_cast<Stage&>(*this), point, blocked);
}

// Searches depth first, the last child before those beneath it, with the point in the view's own
// coordinates. Null has two meanings: with blocked set, a disabled view has swallowed the press
// and the search ends on all levels; otherwise it goes on with what lies beneath.
View* Stage::findAt(View& view, QPointF point, bool& blocked) const
{
    if (!view._visible || (view._clipped && !view.box().contains(point)))
        return nullptr;

    View* found = nullptr;
    for (auto child = view._children.rbegin(); child != view._children.rend() && !found && !blocked;
         ++child) {
        if (!(*child)->_visible)
            continue;
        // A view scaled to nothing has no inverse, and no place where it could be hit.
        bool canInvert = false;
        const auto inverse = (*child)->transform().inverted(&canInvert);
        if (canInvert)
            found = findAt(**child, inverse.map(point), blocked);
    }
    // A hit on a child counts for the view itself, or for nobody if that isn't pressable either;
    // then the search goes on beneath.
    if (found && !view._childrenPressable)
        found = view._pressable ? &view : nullptr;
    if (!found && !blocked && view._pressable && view.hits(point))
        found = &view;

    if (found && !view._enabled) {
        blocked = true; // nothing beneath a disabled view gets its presses
        return nullptr;
    }
    return found;
}

void Stage::forget(View& view)
{
    // Takes in everything below the view, not just the view itself.
    if (_focus && view.contains(_focus))
        setFocus(nullptr);
    // Without _pressed the release goes to whoever lies under the finger then, and no click
    // follows.
    if (const auto* pressed = viewOf(_pressed); pressed && view.contains(pressed))
        _pressed.reset();
}

// ---- The pointer

void Stage::press(QPointF point, Qt::KeyboardModifiers modifiers)
{
    // A handler may drop the last reference to the stage; this one lasts until the call is over.
    const auto hold = weak_from_this().lock();
    cancelPress(); // one whose release got lost
    _pointer = point;
    bool isSwallowed = false; // by a disabled view, which leaves the focus alone, too
    auto* target = findAt(*this, point, isSwallowed);
    // hover() runs handlers before the target is used again, so it is kept alive.
    const auto holdTarget = target ? target->weak_from_this().lock() : nullptr;
    hover(target);
    _finger = Finger::Pressing;
    _pressPoint = point;
    _pressed = target ? target->weak_from_this() : std::weak_ptr<Owner>();

    // The nearest focusable view gets the focus. If there is none, the focus is cleared; if a view
    // that keeps the focus comes first, nothing changes.
    auto* focus = target;
    while (focus && !focus->isFocusable() && !focus->keepsFocus())
        focus = focus->parent();
    if (!isSwallowed && (!focus || !focus->keepsFocus()))
        setFocus(focus);

    PointerEvent event(pointer::Press, point, modifiers);
    event.isPressed = true;
    // Looked up anew, since roll and focus handlers have run and may have removed or hidden it.
    // The stage hears the press then.
    auto* receiver = viewOf(_pressed);
    (receiver ? receiver : this)->dispatch(event);
}

void Stage::move(QPointF point, Qt::KeyboardModifiers modifiers)
{
    if (point == _pointer)
        return;
    const auto hold = weak_from_this().lock();
    // Set before askForDrag(), which measures the slip from it.
    _pointer = point;
    askForDrag();
    if (const auto drag = _drag) // somebody may end it
        drag->moveTo(point);

    auto* target = viewAt(point);
    const auto holdTarget = target ? target->weak_from_this().lock() : nullptr;
    if (_finger != Finger::TakenOver)
        hover(target);

    PointerEvent event(pointer::Move, point, modifiers);
    event.isPressed = _finger == Finger::Pressing;
    (target ? target : this)->dispatch(event);
}

void Stage::release(QPointF point, Qt::KeyboardModifiers modifiers)
{
    // Up from here on, so a second release does nothing, and a handler that calls takeOverPress()
    // finds no press to end.
    const auto before = std::exchange(_finger, Finger::Up);
    if (before == Finger::Up)
        return;
    const auto hold = weak_from_this().lock();
    _pointer = point;
    // Comes before the return below, because a running drag has taken the press over and would
    // never be dropped otherwise.
    endDrag(true);
    if (before == Finger::TakenOver)
        return lift(modifiers);

    // A finger that stayed where it was lifts from what it pressed, whatever has come to lie above that.
    auto* target = viewOf(_pressed);
    // askForDrag() clears _pressPoint after the first real slip. A finger that went 50 pixels away
    // and came back is therefore looked up by its place, too.
    if (!target || !_pressPoint || !isTap(point - *_pressPoint))
        target = viewAt(point);
    const auto holdTarget = target ? target->weak_from_this().lock() : nullptr;
    (target ? target : this)->dispatch(PointerEvent(pointer::Release, point, modifiers));
    lift(modifiers);
    // Still needs _pressed, which is cleared only afterwards.
    sendClick(target, point, modifiers);
    _pressed.reset();
}

void Stage::takeOverPress()
{
    if (_finger == Finger::Up)
        return;
    const auto hold = weak_from_this().lock();
    endDrag(false);
    // Only a press that still runs gets its Release here; a second call sends none. It does send
    // Lift again, so whoever took the press over before hears that it is over.
    if (std::exchange(_finger, Finger::TakenOver) == Finger::Pressing) {
        PointerEvent event(pointer::Release, _pointer);
        event.isTakenOver = true;
        auto* pressed = viewOf(_pressed);
        // Cleared before the event goes out, so no click can follow.
        _pressed.reset();
        (pressed ? pressed : this)->dispatch(event);
    }
    lift({}, true);
    hover(nullptr); // what passes beneath a panning finger isn't pointed at
}

void Stage::cancelPress()
{
    takeOverPress();
    // The real release that may come later finds the finger up and is ignored.
    _finger = Finger::Up;
}

void Stage::askForDrag()
{
    auto* pressed = viewOf(_pressed);
    if (_finger != Finger::Pressing || !pressed || !_pressPoint)
        return;
    if (isTap(_pointer - *_pressPoint))
        return;

    const auto source = pressed->self<View>();
    DragStartEvent start(*_pressPoint, _pointer);
    // Cleared before asking, so each press asks at most once, whatever the answer.
    _pressPoint.reset();
    source->dispatch(start);
    // The handler may have ended the press itself.
    if (!start.answer().isGiven || _finger != Finger::Pressing)
        return;
    // Must come before _drag is set: it ends a running drag, and would cancel the new one at once.
    takeOverPress();
    _drag = std::make_shared<RunningDrag>(*this, source, start.answer());
}

void Stage::endDrag(bool isDropped)
{
    // Emptied first, so a handler that comes back here can't end the same drag twice.
    if (const auto drag = std::exchange(_drag, nullptr))
        drag->end(_pointer, isDropped);
}

void Stage::lift(Qt::KeyboardModifiers modifiers, bool isTakenOver)
{
    requestUpdate();
    PointerEvent event(pointer::Lift, _pointer, modifiers);
    event.isTakenOver = isTakenOver;
    dispatch(event);
}

void Stage::sendClick(View* released, QPointF point, Qt::KeyboardModifiers modifiers)
{
    // The click is for the nearest view that saw both the press and the release.
    auto* clicked = viewOf(_pressed);
    // Pressed on a button's label and released on its icon, the click goes to the button that
    // contains both.
    while (clicked && !clicked->contains(released))
        clicked = clicked->parent();
    if (!released || !clicked || clicked == this || clicked == _content.get() || clicked == _overlay.get())
        return;
    // Handlers of Release and Lift may have taken it off the stage.
    if (clicked->stage() != this)
        return;

    const auto hold = clicked->weak_from_this();
    clicked->dispatch(PointerEvent(pointer::Click, point, modifiers));

    const auto now = FrameClock::instance().now();
    const auto distance = QLineF(point, _lastClick.point).length();
    // The second click must hit the same view, in time and less than 20 pixels from the first.
    const bool isDouble = viewOf(_lastClick.view) == viewOf(hold) && now - _lastClick.time <= doubleTapTime()
        && distance < 20;
    if (isDouble && viewOf(hold))
        viewOf(hold)->dispatch(PointerEvent(pointer::DoubleClick, point, modifiers));
    // A double click leaves no trace, so a quick third click starts a new pair and doesn't count
    // as another double.
    _lastClick = isDouble ? LastClick{} : LastClick{ hold, now, point };
}

void Stage::click(QPointF point)
{
    press(point);
    release(point);
}

void Stage::drag(QPointF from, QPointF to)
{
    press(from);
    // For a way of 100 pixels this goes to 50, far enough to ask for a drag, before the second
    // move arrives at the goal.
    move((from + to) / 2);
    move(to);
    release(to);
}

void Stage::pinch(QPointF center, double factor, QPointF moved)
{
    if (!beginPinch(center))
        return;
    stepPinch(center + moved, factor, moved);
    endPinch();
}

bool Stage::beginPinch(QPointF center)
{
    if (_drag)
        return false;
    // One parent that keeps its press is enough to refuse the pinch.
    for (auto* view = viewOf(_pressed); view; view = view->parent()) {
        if (view->keepsPress())
            return false;
    }
    // The first finger's press ends without a click, and a pinch whose end got lost is closed.
    // With no pinch under way endPinch() sends nothing.
    cancelPress();
    endPinch();
    auto* target = viewAt(center);
    _pinched = wayUp(target ? target : this);
    _pinchCenter = center;
    sendPinch(gesture::PinchBegin);
    return true;
}

void Stage::stepPinch(QPointF center, double factor, QPointF moved)
{
    _pinchCenter = center;
    sendPinch(gesture::Pinch, factor, moved);
}

void Stage::endPinch()
{
    sendPinch(gesture::PinchEnd);
    _pinched.clear();
}

void Stage::sendPinch(EventType type, double factor, QPointF moved)
{
    // When the view where it began has gone, what held it hears the rest.
    for (const auto& weak : _pinched) {
        auto* view = viewOf(weak);
        if (!view || view->stage() != this)
            continue;
        // Only the first one still on this stage is told, counted from the innermost view.
        view->dispatch(PinchEvent(type, _pinchCenter, factor, moved));
        return;
    }
}

void Stage::leave()
{
    hover(nullptr);
}

void Stage::hover(View* view)
{
    // Both ways are kept as copies, because a handler may call hover() again and replace _hovered.
    // Views on both ways hear nothing: from one child to its sibling, only those two are told, not
    // their parent.
    const auto left = std::exchange(_hovered, wayUp(view));
    const auto entered = _hovered;
    for (const auto& weak : left) {
        auto* gone = viewOf(weak);
        if (gone && !holds(entered, gone))
            gone->dispatch(PointerEvent(pointer::RollOut, _pointer, {}, false));
    }
    // Entered from the outermost view inwards, while leaving goes from the innermost outwards.
    for (auto weak = entered.rbegin(); weak != entered.rend(); ++weak) {
        auto* fresh = viewOf(*weak);
        if (fresh && !holds(left, fresh))
            fresh->dispatch(PointerEvent(pointer::RollOver, _pointer, {}, false));
    }
    if (_finger != Finger::TakenOver) // who follows a finger keeps its picture
        showPointerPicture();
}

View* Stage::hovered() const
{
    auto* view = _hovered.empty() ? nullptr : viewOf(_hovered.front());
    return view && view->stage() == this ? view : nullptr; // it may have gone from beneath the pointer
}

QCursor Stage::pointerPicture() const
{
    // The innermost view with a picture of its own wins; without any it is Qt's default, the
    // arrow.
    for (const auto& weak : _hovered) {
        const auto* view = viewOf(weak);
        if (view && view->pointerPicture())
            return *view->pointerPicture();
    }
    return {};
}

void Stage::showPointerPicture()
{
    if (_window)
        _window->viewport()->setCursor(pointerPicture());
}

void Stage::wheel(QPointF point, QPointF pixels, Qt::KeyboardModifiers modifiers)
{
    PointerEvent event(pointer::Wheel, point, modifiers);
    event.wheel = pixels;
    auto* target = viewAt(point);
    (target ? target : this)->dispatch(event);
}

// ---- Keys and the focus

bool Stage::keyDown(int key, const QString& text, Qt::KeyboardModifiers modifiers)
{
    return sendKey(key::Down, key, text, modifiers);
}

bool Stage::keyUp(int key, const QString& text, Qt::KeyboardModifiers modifiers)
{
    return sendKey(key::Up, key, text, modifiers);
}

void Stage::type(const QString& text)
{
    for (const auto letter : text) {
        // Qt's codes for letters are those of the capitals: "a" gives 65, Qt::Key_A, while the
        // event's text stays "a".
        const int key = letter == '\n' ? int(Qt::Key_Return) : letter.toUpper().unicode();
        for (const auto type : { QEvent::KeyPress, QEvent::KeyRelease }) {
            QKeyEvent event(type, key, {}, letter);
            QCoreApplication::sendEvent(_scene.get(), &event);
        }
    }
}

bool Stage::sendKey(EventType type, int key, const QString& text, Qt::KeyboardModifiers modifiers)
{
    // dispatch() is false when somebody has dealt with the key, hence the negation. Without a
    // focus the stage itself gets it.
    return !(_focus ? _focus : this)->dispatch(KeyEvent(type, key, text, modifiers));
}

bool Stage::back()
{
    return !dispatch(KeyEvent(key::Back, Qt::Key_Back, {}, {}));
}

bool Stage::mayClose()
{
    return dispatch(Event(window::Close, false, true));
}

void Stage::setFocus(View* view)
{
    if (view == _focus || (view && !hearsKeys(*view, *this)))
        return;
    // Keeps the new view alive through the handlers below. The announcement goes to the present
    // focus, or to the new view if there is none; one of the two exists, since two nulls are equal
    // and have returned above.
    const auto hold = view ? view->weak_from_this().lock() : nullptr;
    (_focus ? _focus : view)->dispatch(Event(focus::Changing, true, false, hold));
    // Asked again, because a handler of Changing may have moved the focus or hidden the view.
    if (view == _focus || (view && !hearsKeys(*view, *this)))
        return;
    // Nobody has the focus while Out is heard. A handler that sets it elsewhere therefore wins,
    // which the next check notices.
    if (auto* before = std::exchange(_focus, nullptr))
        before->dispatch(focus::Out);
    if (!view || _focus || !hearsKeys(*view, *this))
        return; // gone, or whoever lost the focus has sent it elsewhere
    _focus = view;
    view->dispatch(focus::In);
}

} // namespace runtime
