#pragma once

#include "library/MediatorBase.h"
#include "library/MirtCommand.h"
#include "library/MirtController.h"
#include "library/MirtView.h"
#include "library/ProxyBase.h"

namespace library {

// The one door to the library module: its commands, proxies and mediators are registered here, and its
// notifications are sent from here.
class MirtFacade : public runtime::Owner {
public:
    MirtFacade();
    ~MirtFacade() override;

    template <class Command>
    void registerCommand(const QString& notification)
    {
        _controller.registerCommand(notification, [] { return std::make_shared<Command>(); });
    }

    void registerProxy(std::shared_ptr<ProxyBase> proxy);
    std::shared_ptr<ProxyBase> retrieveProxy(const QString& name) const;
    template <class Proxy>
    std::shared_ptr<Proxy> retrieveProxy() const
    {
        return std::dynamic_pointer_cast<Proxy>(retrieveProxy(Proxy::PROXY_NAME));
    }

    // A second mediator under a name that is taken is ignored.
    void registerMediator(const std::shared_ptr<MediatorBase>& mediator) { _view.registerMediator(mediator); }
    std::shared_ptr<MediatorBase> retrieveMediator(const QString& name) const
    {
        return _view.retrieveMediator(name);
    }
    void removeMediator(const QString& name) { _view.removeMediator(name); }

    // Everybody has heard it when this returns, unless it is sent during the delivery of another one.
    void sendNotification(const QString& name, Payload body = {});

protected:
    // Nobody who is registered is called any more; mediators are removed first.
    void shutDown();

private:
    MirtView& _view;
    MirtController& _controller;
    std::vector<std::shared_ptr<ProxyBase>> _proxies;
};

} // namespace library
