#pragma once

#include "runtime/values/Value.h"

#include <QString>

namespace runtime {

class EventDispatcher;

// The type of an event. Its text alone tells types apart; each text is kept once, so that comparing
// two types compares two addresses.
class EventType {
public:
    EventType(const QString& text);
    EventType(const char* text)
        : EventType(QString::fromUtf8(text))
    {
    }

    const QString& text() const { return *_text; }
    operator const QString&() const { return *_text; }
    friend bool operator==(EventType a, EventType b) { return a._text == b._text; }

private:
    const QString* _text;
};

class Event {
public:
    enum class Phase { Capturing, AtTarget, Bubbling };

    explicit Event(EventType type, bool bubbles = false, bool cancelable = false, Value info = {});
    virtual ~Event() = default;
    // A new event with the same content, to be sent from elsewhere. Info stays shared.
    virtual std::unique_ptr<Event> clone() const;

    EventType type() const { return _type; }
    bool bubbles() const { return _bubbles; }
    bool isCancelable() const { return _cancelable; }
    // Shared with everybody who hears the event: answers are put into it.
    Value& info() { return _info; }
    const Value& info() const { return _info; }

    EventDispatcher* target() const { return _target; } // who sent it
    EventDispatcher* currentTarget() const { return _currentTarget; } // whose listener runs now
    template <class T>
    T* targetAs() const
    {
        return dynamic_cast<T*>(_target);
    }
    Phase phase() const { return _phase; }

    void stopPropagation() { _stopped = true; } // nothing further along the way
    void stopImmediatePropagation() { _stopped = _stoppedAtOnce = true; } // no other listener at all
    void preventDefault() { _prevented = _prevented || _cancelable; }
    bool isDefaultPrevented() const { return _prevented; }

protected:
    Event(const Event& other);

private:
    friend class EventDispatcher;

    EventType _type;
    bool _bubbles;
    bool _cancelable;
    bool _stopped = false;
    bool _stoppedAtOnce = false;
    bool _prevented = false;
    Phase _phase = Phase::AtTarget;
    Value _info;
    EventDispatcher* _target = nullptr;
    EventDispatcher* _currentTarget = nullptr;
};

} // namespace runtime
