#pragma once

#include "engine/events/BookApplicationEvent.h"
#include "engine/requests/ITabroRequest.h"

#include <map>
#include <typeindex>

namespace engine {

// Makes requests and takes their results. Controllers stand outside the display tree, so a mediator runs the
// requests for them: see runRequests().
class RequestController : public runtime::EventDispatcher {
public:
    // A request that is complete; its class tells what its data is.
    virtual void setRequestResponce(ITabroRequest& request) = 0;

    template <std::derived_from<ITabroRequest> R>
    void registerRequest(runtime::Value parameters = nullptr)
    {
        send(std::make_shared<R>(), std::move(parameters));
    }

protected:
    // Tells the mediator: { data }.
    void sendResult(const runtime::EventType& type, const runtime::Value& data)
    {
        dispatch(BookApplicationEvent(type, runtime::Value::object({ { "data", data } })));
    }
};

// From now on the mediator, a view in the display tree, runs whatever its controller registers.
void runRequests(runtime::View& mediator, RequestController& controller);

// Runs one request as a child of the mediator. It is no longer one when `done` takes its data.
void runRequest(runtime::View& mediator, const std::shared_ptr<ITabroRequest>& request,
    std::function<void(ITabroRequest& request)> done);

} // namespace engine
