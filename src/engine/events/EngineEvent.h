#pragma once

#include "runtime/events/Event.h"

namespace engine {

// What the classes of the engine's events have in common: an `info` that is shared by all who hear it, and
// types whose text is the name of their constant. That text alone tells types apart, across classes too.
template <class Self>
class EngineEvent : public runtime::Event {
public:
    explicit EngineEvent(
        runtime::EventType type, runtime::Value info = nullptr, bool bubbles = false, bool cancelable = false)
        : Event(type, bubbles, cancelable, std::move(info))
    {
    }

    // Something goes on or off: info is { selected }.
    static Self toggle(runtime::EventType type, bool isSelected)
    {
        return Self(type, runtime::Value::object({ { "selected", isSelected } }), true);
    }

    std::unique_ptr<Event> clone() const override
    {
        return std::make_unique<Self>(static_cast<const Self&>(*this));
    }
};

#define ENGINE_EVENT(name) inline static const runtime::EventType name = #name

} // namespace engine
