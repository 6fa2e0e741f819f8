/*
 * Joins the controller to the mediators of the book reader and the players, and decides what is
 * opened, hidden or closed. What a mediator asks for comes in through the listeners set by
 * addMediator and is handled here, by the controller or by the host; the controller's events then
 * lead to open or to the mediators that show the data. The configuration comes first: the reader
 * waits for it, and favourites and annotation sets are asked for after it. Players stay in _made
 * under the address of their row until they are dropped. At the end, dispose holds back
 * DisposeComplete until a reader that is still leaving has finished.
 */
#include "engine/core/ResourcesMediator.h"

#include "engine/core/NotAdded.h"
#include "engine/dialogs/AndroidAlert.h"
#include "engine/requests/ResourcesRefRequest.h"
#include "runtime/events/FrameClock.h"
#include "runtime/popups/Dialog.h"
#include "runtime/views/Stage.h"

#include <algorithm>

using namespace runtime;
using namespace std::chrono_literals;

namespace engine {

using Tell = BookApplicationEvent;

constexpr auto ForTheLoadingViewToShow = 100ms;

// ---- The controller

void ResourcesMediator::setController(std::shared_ptr<ResourcesController> controller)
{
    _controller = std::move(controller);
    runRequests(*this, *_controller);
    _controller->listen(Tell::BOOTSTRAP_DATA_RESULT, this, &ResourcesMediator::onConfig);
    _controller->listen(Tell::FAVORITES_CHANGED, this, &ResourcesMediator::onFavorites);
    _controller->listen(Tell::ANNOTATION_LIST_CHANGED, this, &ResourcesMediator::onAnnotationSets);
    _controller->listen(ResourcesController::AnnotationSetNotAdded, this, [this](Event& event) {
        const auto set = event.info();
        sayNotAdded(*this, set["name"].toText(), [=, this] {
            // The answer may come after dispose, which has emptied _controller by then.
            if (_controller)
                _controller->addAnnotationSet(set);
        });
    });
    // The listeners keep a reference to the row and _made uses its address as a key, so _players
    // must not grow or be moved while this mediator is in use.
    for (const auto& player : _players)
        _controller->listen(
            player.request, this, [this, &player](Event& event) { open(player, event.info()); });
    // If the stage was joined before there was a controller, joinedStage had nothing to ask; it is
    // run again now.
    if (stage())
        joinedStage();
}

void ResourcesMediator::joinedStage()
{
    callLater([this] {
        if (_controller)
            _controller->getConfig();
    });
}

void ResourcesMediator::onConfig(Event& event)
{
    _config = event.info()["data"];
    // Takes up a createReaderFactory that came too early.
    if (_isReaderWished)
        createReaderFactory();
    // Asked for after the reader is made, because the answers are handed to whichever reader
    // exists when they arrive.
    _controller->getFavorites();
    _controller->getAnnotationsList();
}

void ResourcesMediator::onFavorites(Event& event)
{
    if (_reader)
        _reader->mediator()->setBookmarks(event.info()["data"]);
    if (auto* panel = resourcesPanel()) // which may show them
        panel->refreshHint();
}

void ResourcesMediator::onAnnotationSets(Event& event)
{
    // Kept for the players that are made later; make hands it to them.
    _annotationSets = event.info();
    if (_reader)
        _reader->mediator()->setAnnotationsList(_annotationSets);
    for (const auto& [player, factory] : _made)
        factory->mediator()->setAnnotationsList(_annotationSets);
}

// ---- The book reader

void ResourcesMediator::createReaderFactory()
{
    // Without a configuration only the wish is noted, and onConfig calls again.
    _isReaderWished = _config.isNothing();
    if (_isReaderWished)
        return;
    closeReader();
    _reader = std::make_unique<ReaderFactory>();
    _reader->setContainer(*parent());
    _reader->createBookReader();
    addMediator(_reader->mediator());
    _reader->mediator()->bookReaderView()->listen(
        notice::ShowLoadingProgress, this, &ResourcesMediator::onPageAwaited);
}

// Nobody waits for a page that turns with the screen beneath a window.
void ResourcesMediator::onPageAwaited(Event& event)
{
    const auto& reader = *_reader->mediator()->bookReaderView();
    // Only the centre of the reader is tested: a window over the middle stops the notice, one that
    // covers just a corner lets it through.
    if (!reader.contains(stage()->viewAt(reader.toStage(reader.box().center()))))
        event.stopPropagation();
}

void ResourcesMediator::closeReader()
{
    if (!_reader)
        return;
    removeMediator(_reader->mediator());
    // The old reader may still be storing a drawing. This lets dispose find it and wait for it.
    _leavingReader = _reader->mediator();
    // _reader is emptied before the reader's dispose runs, so whatever that sets off here finds no
    // reader.
    std::exchange(_reader, nullptr)->dispose();
}

// ---- Players

void ResourcesMediator::open(const ResourcePlayer& player, const Value& play)
{
    if (player.habits & ResourcePlayer::ClosesCalculator)
        closeCalculator();
    // A row's own function goes before its factory; a row with neither gets the notice.
    if (player.open)
        (this->*player.open)(play);
    else if (player.make)
        openPlayer(player, play);
    else
        sayNotYet(play);
}

void ResourcesMediator::openPlayer(const ResourcePlayer& player, const Value& play)
{
    // Dropped first, or make would return the mediator of the last opening.
    if (player.habits & ResourcePlayer::IsMadeAnew)
        drop(player);
    dispatchBubbling(notice::ShowLoadingProgress);
    // Making a player right away could hold up the frame that shows the loading view. The book may
    // be left during the wait, hence the check of _controller.
    FrameClock::instance().start(*this, ForTheLoadingViewToShow, [this, &player, play] {
        if (!_controller)
            return;
        if (player.habits & ResourcePlayer::IsHeard)
            silenceAllBut(player);
        make(player).open(play);
    });
}

// Their windows lie beneath the next one, where nobody could stop them.
void ResourcesMediator::silenceAllBut(const ResourcePlayer& player)
{
    for (const auto& [other, factory] : _made) {
        if (other != &player && other->habits & ResourcePlayer::IsHeard)
            factory->mediator()->close();
    }
}

void ResourcesMediator::sayNotYet(const Value& play)
{
    const auto notice = std::make_shared<Dialog>("", "Cette ressource ne peut pas encore s’ouvrir ici.");
    notice->addAnswer("Retour au livre", true).setName("backToBookBtn");
    notice->open(*parent(), true);
    // Nothing was opened, but whoever waits for this resource to close is told so all the same.
    dispatch(BookApplicationEvent(
        Tell::RESOURCE_CLOSED, Value::object({ { "resource_id", play["resource_id"] } }), true));
}

void ResourcesMediator::openPage(const Value& play)
{
    hideResourcesPanel(); // which may lie over the page
    if (_reader)
        _reader->mediator()->controller()->openPageByID(play["resource_id"]);
}

void ResourcesMediator::showAlert(const Value&)
{
    parent()->make<AndroidAlert>()->fillParent();
}

// The request has to be one that a row in _players names; there is no result for others.
const ResourcePlayer& ResourcesMediator::playerOpenedBy(const EventType& request) const
{
    return *std::find_if(
        _players.begin(), _players.end(), [&](const auto& player) { return player.request == request; });
}

// Looks without making: null until the player has been opened, and again after drop.
PlayerMediator* ResourcesMediator::made(const ResourcePlayer& player) const
{
    const auto factory = _made.find(&player);
    return factory == _made.end() ? nullptr : factory->second->mediator().get();
}

PlayerMediator& ResourcesMediator::make(const ResourcePlayer& player)
{
    if (auto* mediator = made(player))
        return *mediator;
    // The container is set before the mediator is created, and the listeners are in place before
    // it receives any data, so that what it asks for in response is heard.
    auto& factory = _made[&player] = player.make();
    factory->setContainer(*parent());
    factory->createMediator();
    const auto& mediator = factory->mediator();
    addMediator(mediator);
    // If the sets haven't come yet, onAnnotationSets brings them, as the player is already in
    // _made.
    if (!_annotationSets.isNothing())
        mediator->setAnnotationsList(_annotationSets);
    mediator->setConfigData(_config);
    return *mediator;
}

void ResourcesMediator::drop(const ResourcePlayer& player)
{
    // Taken out of _made before it is disposed of, so that made no longer finds it meanwhile.
    const auto factory = _made.extract(&player);
    if (factory.empty())
        return;
    // Holds the mediator past the factory's dispose, since its listeners are removed only
    // afterwards and what it sends while closing is still heard.
    const auto mediator = factory.mapped()->mediator();
    factory.mapped()->dispose();
    removeMediator(mediator);
}

// ---- What the mediators ask for

void ResourcesMediator::addMediator(const std::shared_ptr<View>& mediator)
{
    // Requests that need only their info and the controller. The table is static and shared, so
    // its functions capture nothing and are given the mediator and the controller.
    static const std::pair<EventType, void (*)(ResourcesMediator&, ResourcesController&, const Value&)> done[]
        = {
              { Tell::PLAY_RESOURCE_REQUEST,
                  [](auto& self, auto& controller, auto& info) {
                      self.closeCalculator();
                      controller.playResource(info);
                  } },
              { Tell::RESOURCES_DRAWER_REQUEST,
                  [](auto&, auto&, auto& info) {
                      // Answered at once with null: no drawer opens here, and the caller isn't
                      // left waiting.
                      info["callback"].call({ nullptr });
                  } },
              { Tell::ADD_FAVORITE,
                  [](auto&, auto& controller, auto& info) {
                      controller.addFavorite(info["resource_id"].toInt());
                  } },
              { Tell::IS_FAVORITE,
                  [](auto&, auto& controller, auto& info) {
                      controller.checkFavorite(info);
                  } },
              { Tell::ANNOTATION_LIST_SELECTION,
                  [](auto&, auto& controller, auto& info) {
                      controller.selectAnnotationList(info["id"]);
                  } },
              { Tell::ADD_ANNOTATION_LIST,
                  [](auto&, auto& controller, auto& info) {
                      controller.addAnnotationSet(info);
                  } },
              { Tell::RENAME_ANNOTATION_LIST,
                  [](auto&, auto& controller, auto& info) {
                      controller.renameAnnotationSet(info);
                  } },
              { Tell::REMOVE_ANNOTATION_LIST,
                  [](auto&, auto& controller, auto& info) {
                      controller.removeAnnotationSet(info);
                  } },
          };
    // Requests whose handlers need the event itself, to read its type, stop it or send it on.
    static const std::pair<EventType, void (ResourcesMediator::*)(Event&)> heard[] = {
        { Tell::OPEN_MAPS_PLAYER_REQUEST, &ResourcesMediator::openAsked },
        { Tell::OPEN_LESSONS_PLAYER_REQUEST, &ResourcesMediator::openAsked },
        { Tell::TOGGLE_RESOURCES_PANEL, &ResourcesMediator::toggleResourcesPanel },
        { Tell::REMOVE_FAVORITE, &ResourcesMediator::removeFavorites },
        { Tell::RESOURCE_REF_REQUEST, &ResourcesMediator::findReference },
        { Tell::DOWNLOAD_BOOK_PART_REQUEST, &ResourcesMediator::passOn },
        { Tell::TOGGLE_CALCULATOR, &ResourcesMediator::passOn },
        { Tell::OPEN_CALCULATOR, &ResourcesMediator::passOn },
        { Tell::CLOSE_CALCULATOR, &ResourcesMediator::passOn },
    };
    _mediators.push_back(mediator);
    // *_controller is used unchecked: dispose removes these listeners before it lets the
    // controller go.
    for (const auto& [type, act] : done)
        mediator->listen(
            type, this, [this, act = act](Event& event) { act(*this, *_controller, event.info()); });
    for (const auto& [type, act] : heard)
        mediator->listen(type, this, act);
    mediator->listen(Tell::REFRESH_RESOURCE_HINT, this, &ResourcesMediator::refreshHint);
    mediator->listen(Tell::OPEN_GLOSSARY, this, [this](Event& event) {
        closeCalculator();
        passOn(event);
    });
    mediator->listen(notice::CloseReaderClick, this, [this](Event& event) {
        event.stopImmediatePropagation(); // another copy is on its way to the host
        closeReader();
    });
}

void ResourcesMediator::removeMediator(const std::shared_ptr<View>& mediator)
{
    if (std::erase(_mediators, mediator))
        mediator->unlistenAll(this);
}

void ResourcesMediator::openAsked(Event& event)
{
    // Comes straight from a mediator, without playResource, so the info has no isFavorite added.
    open(playerOpenedBy(event.type()), event.info());
}

void ResourcesMediator::removeFavorites(Event& event)
{
    const auto& info = event.info();
    // Takes one row or a list of them. Each row that is a favourite leads to a request of its own;
    // the controller skips the others.
    for (const auto& row : info.isList() ? info.items() : std::vector{ info })
        _controller->removeFavorite(row["resource_id"].toInt());
}

// The panel takes the place of the page.
void ResourcesMediator::toggleResourcesPanel(Event& event)
{
    auto info = event.info();
    const auto& player = playerOpenedBy(Tell::OPEN_COLLECTION_PLAYER_REQUEST);
    if (!info["selected"].toBool())
        return hideResourcesPanel();
    // Checked before anything is hidden, so the page stays in view behind the notice.
    if (!player.make)
        return sayNotYet(info);

    closeCalculator();
    if (_reader) {
        // The chapter needs an object to go into, whatever the sender gave. Without a reader the
        // parameters stay as they came.
        if (!info["invokeParams"].isObject())
            info.set("invokeParams", Value::object());
        info["invokeParams"].set("preselectedChapter", _reader->mediator()->controller()->currentChapterID());
        _reader->mediator()->bookReaderView()->setVisible(false);
    }
    // The factory in this row has to make a PanelMediator, otherwise the cast throws
    // std::bad_cast.
    dynamic_cast<PanelMediator&>(make(player)).showPanel(info["invokeParams"]);
}

PanelMediator* ResourcesMediator::resourcesPanel() const
{
    return dynamic_cast<PanelMediator*>(made(playerOpenedBy(Tell::OPEN_COLLECTION_PLAYER_REQUEST)));
}

void ResourcesMediator::hideResourcesPanel()
{
    if (auto* panel = resourcesPanel())
        panel->hidePanel();
    // Done even when no panel was ever made, so openPage can rely on the reader being visible.
    if (_reader)
        _reader->mediator()->bookReaderView()->setVisible(true);
}

// A sound or a film that an exercise names.
void ResourcesMediator::findReference(Event& event)
{
    event.stopImmediatePropagation();
    const auto request = std::make_shared<ResourcesRefRequest>();
    request->setRequest(event.info());
    // The callback comes back with the answer's data, so the function captures nothing and doesn't
    // depend on this mediator's state.
    runRequest(*this, request, [](ITabroRequest& complete) {
        const auto& found = complete.data();
        found["callback"].call({ found });
    });
}

void ResourcesMediator::refreshHint()
{
    // Reaches the players in _made, whether their windows are open or not.
    for (const auto& [player, factory] : _made)
        factory->mediator()->refreshHint();
    if (_reader)
        _reader->mediator()->refreshHint();
}

void ResourcesMediator::passOn(Event& event)
{
    event.stopImmediatePropagation();
    // The original is stopped and a clone goes out from here, so listeners of this mediator hear
    // it once, as its own event.
    dispatch(*event.clone());
}

void ResourcesMediator::closeCalculator()
{
    dispatch(BookApplicationEvent(Tell::CLOSE_CALCULATOR, nullptr, true));
}

// ---- The end

void ResourcesMediator::dispose()
{
    // drop takes the entry out of _made, so the loop starts from the new first one until none is
    // left.
    while (!_made.empty())
        drop(*_made.begin()->first);
    const auto reader = std::exchange(_reader, nullptr);
    while (!_mediators.empty())
        removeMediator(_mediators.back());
    // An empty _controller is also the sign for delayed calls, such as a player about to be made,
    // to do nothing.
    if (const auto controller = std::exchange(_controller, nullptr))
        controller->unlistenAll(this);

    // A reader closed earlier counts as still leaving while it exists and has a parent.
    const auto leaving = std::dynamic_pointer_cast<View>(_leavingReader.lock());
    if (reader) {
        // Set after the mediators' listeners were removed, or it would have gone with them, and
        // before dispose, so that an immediate DisposeComplete isn't missed.
        reader->mediator()->listen(notice::DisposeComplete, this, &ResourcesMediator::passOn);
        reader->dispose();
    } else if (leaving && leaving->parent()) {
        leaving->listen(notice::DisposeComplete, this, &ResourcesMediator::passOn);
    } else {
        // No reader is left to wait for, so the end is announced at once.
        dispatchBubbling(notice::DisposeComplete);
    }
}

} // namespace engine
