#include "engine/core/tabroApplication.h"

#include "engine/core/ResourcesMediator.h"
#include "engine/dialogs/CustomAlert.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {

tabroApplication::tabroApplication(const ResourcePlayers& players)
    : _players(players)
{
}

tabroApplication::~tabroApplication() = default;

void tabroApplication::created()
{
    listen(notice::WorkStorage, this, &tabroApplication::onWorkStorage);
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
    _isLeaving = true;
    _mediator->listen(notice::DisposeComplete, this, &tabroApplication::onDisposed);
    _mediator->dispose();
}

// The host acts on the first that it hears; the mediator's own still follows. It learns of the notice, too:
// an application that ends would take it along.
void tabroApplication::onDisposed(Event& event)
{
    const auto mediator = std::exchange(_mediator, nullptr);
    mediator->unlistenAll(this);
    mediator->removeFromParent();
    if (_promise)
        _promise->close(); // nobody tries any longer
    std::shared_ptr<Popup> loss;
    if (!_unstored.isEmpty())
        loss = say(
            "Faute de place sur l’appareil, ceci n’a pas pu être enregistré : " + _unstored.join(", ") + ".");
    dispatchBubbling(event.type(), loss);
}

// Told once, however much waits and however often it is tried.
void tabroApplication::onWorkStorage(Event& event)
{
    const auto name = event.info()["name"].toText();
    if (event.info()["isStored"].toBool())
        return void(_unstored.removeOne(name));
    _unstored << name;
    if (_unstored.size() == 1 && !_isLeaving)
        _promise
            = say("Votre travail n’a pas encore pu être enregistré. Libérez de la place sur l’appareil : "
                  "l’enregistrement reprendra de lui-même.");
}

// Still there when the book has gone.
std::shared_ptr<Popup> tabroApplication::say(const QString& text) const
{
    const auto notice = std::make_shared<CustomAlert>(text);
    if (stage())
        notice->open(stage()->content(), true);
    return notice;
}

} // namespace engine
