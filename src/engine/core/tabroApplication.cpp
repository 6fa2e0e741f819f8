#include "engine/core/tabroApplication.h"

#include "engine/core/ResourcesMediator.h"

using namespace runtime;

namespace engine {

tabroApplication::tabroApplication(const ResourcePlayers& players)
    : _players(players)
{
}

tabroApplication::~tabroApplication() = default;

void tabroApplication::created()
{
    _mediator = make<ResourcesMediator>(_players);
    _mediator->setController(std::make_shared<ResourcesController>(_players));
    _mediator->createReaderFactory();
}

void tabroApplication::setConfigData(const Value& config)
{
    if (_mediator && config["sessionObject"].isObject())
        _mediator->setSessionObject(config["sessionObject"]);
}

void tabroApplication::openBookReader()
{
    if (_mediator)
        _mediator->createReaderFactory();
}

void tabroApplication::playResource(const Value& resource)
{
    if (_mediator && _mediator->controller())
        _mediator->controller()->playResource(resource);
}

void tabroApplication::dispose()
{
    if (!_mediator)
        return void(dispatchBubbling(notice::DisposeComplete));
    _mediator->listen(notice::DisposeComplete, this, &tabroApplication::onDisposed);
    _mediator->dispose();
}

// The host acts on the first that it hears; the mediator's own still follows.
void tabroApplication::onDisposed(Event& event)
{
    const auto mediator = std::exchange(_mediator, nullptr);
    mediator->unlistenAll(this);
    mediator->removeFromParent();
    dispatch(*event.clone());
}

} // namespace engine
