#pragma once

#include "library/Request.h"
#include "runtime/events/EventDispatcher.h"

namespace library {

// How a delegate answers: once, with the answer of the service or with the text of the failure.
class DelegateEvent : public runtime::Event {
public:
    inline static const runtime::EventType SUCCESS = "delegateEvent_success";
    inline static const runtime::EventType FAILED = "delegateEvent_failed";

    DelegateEvent(runtime::EventType type, runtime::Value data)
        : Event(type, false, false, std::move(data))
    {
    }
    std::unique_ptr<Event> clone() const override { return std::make_unique<DelegateEvent>(*this); }

    const runtime::Value& data() const { return info(); }
};

// Carries one request to a service and answers later, on the same thread, with one DelegateEvent.
class IDelegate : public runtime::EventDispatcher {
public:
    virtual void callService(const Request& request) = 0;
};

} // namespace library
