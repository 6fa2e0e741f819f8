/*
 * Keeps one copy of each event type's text, so that equal texts share an address, and copies
 * events for sending again.
 */
#include "runtime/events/Event.h"

#include <mutex>
#include <unordered_set>

namespace runtime {

EventType::EventType(const QString& text)
{
    static std::mutex mutex;
    static auto& texts = *new std::unordered_set<QString>; // types in static objects outlive main()

    const std::lock_guard lock(mutex);
    // For a known text insert() answers the one already there. Its address holds when the set
    // grows, since rehashing moves no elements.
    _text = &*texts.insert(text).first;
}

Event::Event(EventType type, bool bubbles, bool cancelable, Value info)
    : _type(type)
    , _bubbles(bubbles)
    , _cancelable(cancelable)
    , _info(std::move(info))
{
}

// Phase, targets and the stop and prevent flags start afresh in the copy.
Event::Event(const Event& other)
    : Event(other._type, other._bubbles, other._cancelable, other._info)
{
}

std::unique_ptr<Event> Event::clone() const
{
    return std::unique_ptr<Event>(new Event(*this));
}

} // namespace runtime
