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

    using Taken = std::function<void(const runtime::Value& data)>;

    // The data mostly comes before this returns: what it needs must be set before. `taken` hears it first,
    // for whoever has to know which of several requests it is that has been answered.
    template <std::derived_from<ITabroRequest> R>
    void registerRequest(const runtime::Value& parameters = nullptr, Taken taken = {})
    {
        const auto request = std::make_shared<R>();
        if (taken)
            request->listen(ITabroRequest::COMPLETE, this,
                [taken = std::move(taken), request = request.get()] { taken(request->data()); });
        send(request, parameters);
    }
    // Drops the request of this kind that is still pending, where only the newest counts: a late answer
    // would replace a newer one.
    template <std::derived_from<ITabroRequest> R>
    void replaceRequest(const runtime::Value& parameters = nullptr)
    {
        dropRequest<R>();
        const auto request = std::make_shared<R>();
        _newest[typeid(R)] = request;
        send(request, parameters);
    }
    template <std::derived_from<ITabroRequest> R>
    void dropRequest() // its answer is no longer wanted
    {
        if (const auto pending = _newest[typeid(R)].lock())
            pending->removeFromParent();
    }

protected:
    // Tells the mediator: { data }.
    void sendResult(const runtime::EventType& type, const runtime::Value& data)
    {
        dispatch(BookApplicationEvent(type, runtime::Value::object({ { "data", data } })));
    }

private:
    void send(const std::shared_ptr<ITabroRequest>& request, const runtime::Value& parameters);

    std::map<std::type_index, std::weak_ptr<ITabroRequest>> _newest;
};

// From now on the mediator, a view in the display tree, runs whatever its controller registers.
void runRequests(runtime::View& mediator, RequestController& controller);

// Runs one request as a child of the mediator. It is no longer one when `done` takes its data.
void runRequest(runtime::View& mediator, const std::shared_ptr<ITabroRequest>& request,
    std::function<void(ITabroRequest& request)> done);

} // namespace engine
