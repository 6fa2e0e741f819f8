/*
 * Carries requests from a controller to a mediator and brings them back complete. send() wraps the
 * request in an event, runRequests() takes it up, and runRequest() makes it a child of the
 * mediator, listens for its end and executes it. All of this may happen before send() returns.
 */
#include "engine/requests/RequestController.h"

namespace engine {

void RequestController::send(const std::shared_ptr<ITabroRequest>& request, const runtime::Value& parameters)
{
    request->setRequest(parameters);
    dispatch(BookApplicationEvent(
        BookApplicationEvent::REGISTER_REQUEST, runtime::Value::object({ { "request", request } })));
}

void runRequests(runtime::View& mediator, RequestController& controller)
{
    controller.listen(BookApplicationEvent::REGISTER_REQUEST, &mediator, [&](const runtime::Event& event) {
        runRequest(mediator, event.info()["request"].to<ITabroRequest>(),
            [&controller, life = controller.life()](ITabroRequest& request) {
                if (!life.expired())
                    controller.setRequestResponce(request);
            });
    });
}

void runRequest(runtime::View& mediator, const std::shared_ptr<ITabroRequest>& request,
    std::function<void(ITabroRequest&)> done)
{
    request->listen(
        ITabroRequest::COMPLETE, &mediator, [&mediator, done = std::move(done)](const runtime::Event& event) {
            // Holds the request, since remove() may drop its last other owner while `done` still
            // has to read it.
            const auto complete = event.target()->self<ITabroRequest>();
            complete->unlistenAll(&mediator);
            if (complete->parent() != &mediator)
                return; // replaced by a newer one
            mediator.remove(complete.get());
            done(*complete);
        });
    mediator.add(request)->execute();
    // A request that still has a parent here is pending, as completion would have removed it.
    if (request->parent() && !mediator.stage())
        qWarning("%s waits for an answer outside the display tree", typeid(*request).name());
}

} // namespace engine
