/*
 * Keeps the proxies itself and passes commands, mediators and notifications on to the shared
 * controller and view.
 */
#include "library/MirtFacade.h"

#include <algorithm>

namespace library {

MirtFacade::MirtFacade()
    : _view(MirtView::getInstance())
    , _controller(MirtController::getInstance())
{
}

MirtFacade::~MirtFacade()
{
    shutDown();
}

void MirtFacade::shutDown()
{
    // The order matters: a notification sent from a mediator's onRemove() starts no command, as
    // these are gone by then.
    Sequencer::abandonAll();
    _controller.removeAllCommands();
    _view.removeAllMediators();
}

void MirtFacade::registerProxy(std::shared_ptr<ProxyBase> proxy)
{
    _proxies.push_back(std::move(proxy));
}

std::shared_ptr<ProxyBase> MirtFacade::retrieveProxy(const QString& name) const
{
    // The first proxy of a name wins, since registerProxy() doesn't look for duplicates.
    const auto found = std::ranges::find(_proxies, name, [](const auto& proxy) { return proxy->name(); });
    return found == _proxies.end() ? nullptr : *found;
}

void MirtFacade::sendNotification(const QString& name, Payload body)
{
    _view.notifyObservers({ name, std::move(body) });
}

} // namespace library
