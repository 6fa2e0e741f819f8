/*
 * Takes a resource from its request to its closing. Opening hands the play data to the controller,
 * whose result event comes back to take; that fills the view and marks it ready. Once it is ready,
 * a change of annotation set saves and loads work. Closing saves before the view is let go,
 * because saving may read from it.
 */
#include "engine/players/base/Player.h"

#include "engine/dialogs/CustomAlert.h"
#include "runtime/system/FileAddress.h"

#include <QFile>
#include <QUrl>

using namespace runtime;

namespace engine {

using Tell = BookApplicationEvent;

PlayerMediator::PlayerMediator(std::shared_ptr<PlayerController> controller, const EventType& result)
    : _controller(std::move(controller))
{
    runRequests(*this, *_controller);
    _controller->listen(result, this, [this](Event& event) {
        // Keeps the mediator alive to the end of the handler, even if a listener drops it
        // meanwhile.
        const auto hold = self<PlayerMediator>();
        dispatchBubbling(notice::HideLoadingProgress);
        take(event.info()["data"]);
    });
}

void PlayerMediator::take(const Value& data)
{
    if (!_view)
        return; // closed before its data came
    showData(data);
    // Set before the dispatch, so a listener that answers by changing the annotation set already
    // gets its work saved and loaded.
    _isReady = true;
    dispatch(BookApplicationEvent(Tell::RESOURCE_READY, nullptr, true));
    if (data.isNothing() || (data.has("source") && !isThere(data["source"])))
        sayMissing();
}

// Pages may be asked for with more behind the name of their file.
bool PlayerMediator::isThere(const Value& address)
{
    const auto text = address.toText();
    const auto file = localFile(text);
    // An address that names no local file passes if it has any text. For a file the second test
    // lets QUrl split off a query or fragment: page.html?x=2 is looked up as page.html.
    return file.isEmpty() ? !text.isEmpty() : QFile::exists(file) || QFile::exists(QUrl(text).toLocalFile());
}

// Instead of an empty window.
void PlayerMediator::sayMissing()
{
    const auto notice
        = std::make_shared<CustomAlert>("Ce document est introuvable et ne peut pas être ouvert.");
    notice->listen(CustomAlert::CONFIRM, this, &PlayerMediator::close);
    notice->open(_view ? *_view : *parent(), true);
}

void PlayerMediator::open(const Value& play)
{
    show();
    if (play.isNothing())
        return;
    // From now on the view belongs to the new resource, whose data may take a while.
    if (_isReady) {
        // Has to run while the controller still holds the old resource and the view its data; both
        // are replaced below.
        endWork();
        _view->setData(nullptr);
    }
    _controller->setData(play);
}

void PlayerMediator::show()
{
    if (_view) {
        _view->bringToFront();
        return placeView(*_view);
    }

    _view = makeView();
    _view->listen(notice::OnClickCloseButton, this, &PlayerMediator::close);
    for (const auto& type : { Tell::ADD_FAVORITE, Tell::REMOVE_FAVORITE })
        _view->listen(type, this, &PlayerMediator::onFavorite);
    for (const auto& type : { Tell::ANNOTATION_LIST_SELECTION, Tell::ADD_ANNOTATION_LIST,
             Tell::RENAME_ANNOTATION_LIST, Tell::REMOVE_ANNOTATION_LIST })
        _view->listen(type, this, &PlayerMediator::passOn);
    _view->setAnnotationsList(_annotationSets);
    parent()->add(_view);
    placeView(*_view);
}

void PlayerMediator::placeView(PlayerView& view) const
{
    view.fillParent();
}

void PlayerMediator::endWork()
{
    // The exchange lets the work be saved once for each time the view became ready, whether open
    // or close comes first.
    if (!std::exchange(_isReady, false))
        return;
    saveWork();
    dispatch(notice::LeaveWork);
}

void PlayerMediator::showData(const Value& data)
{
    _view->setData(data);
    _view->setIsFavorite(_controller->data()["isFavorite"].toBool());
}

void PlayerMediator::close()
{
    if (!_view)
        return;
    const auto hold = self<PlayerMediator>();
    endWork();
    // Asked before the view is given up, since a subclass may read its closing info from the view.
    const auto info = closingInfo();
    // From here on a second close returns at once, and data that comes late is dropped in take.
    const auto view = std::exchange(_view, nullptr);
    view->unlistenAll(this);
    view->dispose();
    view->removeFromParent();
    dispatch(BookApplicationEvent(Tell::RESOURCE_CLOSED, info, true));
}

Value PlayerMediator::closingInfo() const
{
    return Value::object({ { "resource_id", _controller->data()["resource_id"] } });
}

// After the removal of the selected set there is nowhere left to save to.
void PlayerMediator::setAnnotationsList(const Value& sets)
{
    _annotationSets = sets["data"];
    if (_view)
        _view->setAnnotationsList(_annotationSets);
    const bool isSameSet = sets["selectedId"].isSameId(std::exchange(_selectedSet, sets["selectedId"]));
    // Saves before the controller learns the new id. preventSaving counts just when the set
    // changes: from 3 to 5 nothing is saved but 5 is loaded, while from 3 to 3 the work is saved
    // all the same and nothing is loaded.
    if (_isReady && (isSameSet || !sets["preventSaving"].toBool()))
        saveWork();
    _controller->setSelectedAnnotationId(sets["selectedId"]);
    if (_isReady && !isSameSet)
        loadWork();
}

void PlayerMediator::onFavorite(Event& event)
{
    event.stopImmediatePropagation();
    dispatch(BookApplicationEvent(
        event.type(), Value::object({ { "resource_id", _controller->data()["resource_id"] } }), true));
}

void PlayerMediator::passOn(Event& event)
{
    event.stopImmediatePropagation();
    dispatch(*event.clone());
}

void PlayerFactory::createMediator()
{
    _mediator = _container->add(makeMediator());
}

void PlayerFactory::dispose()
{
    if (!_mediator)
        return;
    _mediator->close();
    _mediator->dispatch(notice::LeaveWork); // what couldn't be stored until now is tried once more
    _mediator->removeFromParent();
    _mediator = nullptr;
}

} // namespace engine
