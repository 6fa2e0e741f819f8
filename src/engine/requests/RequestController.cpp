#include "engine/requests/RequestController.h"

namespace engine {

void runRequests(runtime::View& mediator, RequestController& controller)
{
    controller.listen(BookApplicationEvent::REGISTER_REQUEST, &mediator, [&](runtime::Event& event) {
        runRequest(mediator, event.info()["request"].to<ITabroRequest>(),
            [&controller](ITabroRequest& request) { controller.setRequestResponce(request); });
    });
}

void runRequest(runtime::View& mediator, const std::shared_ptr<ITabroRequest>& request,
    std::function<void(ITabroRequest&)> done)
{
    request->listen(
        ITabroRequest::COMPLETE, &mediator, [&mediator, done = std::move(done)](runtime::Event& event) {
            const auto complete = event.target()->self<ITabroRequest>();
            complete->unlistenAll(&mediator);
            mediator.remove(complete.get());
            done(*complete);
        });
    mediator.add(request)->execute();
}

} // namespace engine
