#pragma once

#include "runtime/events/Event.h"

#include <QPointF>

namespace runtime {

class View;

// Mouse and touch alike. All of them bubble and reach the stage, which hears every release.
namespace pointer {
inline const EventType Press = "press";
inline const EventType Move = "move"; // with or without a press
inline const EventType Release = "release"; // to what lies under the pointer, whoever took the press
// From the stage, to whoever follows a finger: it has left, or somebody else took it over. Comes after the
// release, also when that was stopped on its way, and before the click.
inline const EventType Lift = "lift";
inline const EventType Click = "click";
inline const EventType DoubleClick = "doubleClick";
inline const EventType RollOver = "rollOver"; // for each view that the pointer enters; doesn't bubble
inline const EventType RollOut = "rollOut";
inline const EventType Wheel = "wheel";
} // namespace pointer

class PointerEvent : public Event {
public:
    PointerEvent(
        EventType type, QPointF stagePoint, Qt::KeyboardModifiers modifiers = {}, bool bubbles = true)
        : Event(type, bubbles, true)
        , _stagePoint(stagePoint)
        , _modifiers(modifiers)
    {
    }
    std::unique_ptr<Event> clone() const override { return std::make_unique<PointerEvent>(*this); }

    QPointF stagePoint() const { return _stagePoint; }
    QPointF pointIn(const View& view) const;
    Qt::KeyboardModifiers modifiers() const { return _modifiers; }

    bool isPressed = false; // a finger or the main button is down
    bool isTakenOver = false; // a release without click, or a lift, since something else took the finger
    QPointF wheel; // of "wheel": pixels to scroll, to the right and down

private:
    QPointF _stagePoint;
    Qt::KeyboardModifiers _modifiers;
};

// Two fingers. All of these go to the view where they began. A running press has ended before the first.
namespace gesture {
inline const EventType PinchBegin = "pinchBegin";
inline const EventType Pinch = "pinch";
inline const EventType PinchEnd = "pinchEnd";
} // namespace gesture

class PinchEvent : public Event {
public:
    PinchEvent(EventType type, QPointF stageCenter, double factor, QPointF moved)
        : Event(type, true)
        , stageCenter(stageCenter)
        , factor(factor)
        , moved(moved)
    {
    }
    std::unique_ptr<Event> clone() const override { return std::make_unique<PinchEvent>(*this); }

    QPointF stageCenter;
    double factor; // since the event before
    QPointF moved; // the centre, since the event before
};

namespace key {
inline const EventType Down = "keyDown";
inline const EventType Up = "keyUp";
// The device's back key: whoever handles it prevents the default, which is to end the application.
inline const EventType Back = "back";
} // namespace key

namespace window {
// Its close button. Who wants to ask first prevents the default, and ends the application himself.
inline const EventType Close = "windowClose";
// The system ends the application, and nobody is there to answer a question. Who has to save first prevents
// the default, and ends it himself.
inline const EventType Quit = "quit";
} // namespace window

// Goes to the view that has the focus, or to the stage.
class KeyEvent : public Event {
public:
    KeyEvent(EventType type, int key, const QString& text, Qt::KeyboardModifiers modifiers)
        : Event(type, true, true)
        , key(key)
        , text(text)
        , modifiers(modifiers)
    {
    }
    std::unique_ptr<Event> clone() const override { return std::make_unique<KeyEvent>(*this); }

    int key; // Qt::Key
    QString text;
    Qt::KeyboardModifiers modifiers;
};

namespace focus {
// Bubbles from the view that has the focus, or from the one that gets it where nobody has. Info is the view
// that is about to get it; null: nobody.
inline const EventType Changing = "focusChanging";
inline const EventType In = "focusIn";
inline const EventType Out = "focusOut";
} // namespace focus

} // namespace runtime
