#pragma once

#include "runtime/events/Event.h"

namespace reader {

// Carries the cover's question for its file to the host.
class BookImporterEvent : public runtime::Event {
public:
    explicit BookImporterEvent(
        runtime::EventType type, runtime::Value info = nullptr, bool bubbles = false, bool cancelable = false)
        : Event(type, bubbles, cancelable, std::move(info))
    {
    }
    std::unique_ptr<Event> clone() const override { return std::make_unique<BookImporterEvent>(*this); }
};

} // namespace reader
