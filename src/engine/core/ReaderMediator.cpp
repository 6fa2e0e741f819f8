/*
 * Stands between the reader's controller, its view and the application above. Events of the
 * controller are handed to the viewer; those of the viewer are carried out by the controller or
 * sent on from here. The viewer exists only after the view reports PageViewerReady, so what is
 * given earlier is kept or dropped, and the first page is asked for after that. A loaded page
 * first closes the old drawing, then loads its own. dispose() waits for pending stores before
 * tearDown() lets go of controller and viewer, which is why callbacks that may come later check
 * for them.
 */
#include "engine/core/ReaderMediator.h"

#include "books/ResourceType.h"
#include "engine/core/NotAdded.h"
#include "engine/events/Ask.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/requests/AddResourceRequest.h"
#include "engine/requests/DrawingToolsSetDataRequest.h"
#include "engine/requests/StoredDocument.h"
#include "runtime/views/Stage.h"

#include <algorithm>

using namespace runtime;

namespace engine {

using Tell = BookApplicationEvent;
using Said = BookNavigationEvent;

ReaderMediator::ReaderMediator(std::shared_ptr<ReaderController> controller)
    : _controller(std::move(controller))
{
    // The requests run as children of this view, where tearDownOnceStored() looks for unfinished
    // stores.
    runRequests(*this, *_controller);
    listenToController();
}

void ReaderMediator::setBookReaderView(std::shared_ptr<ReaderView> view)
{
    _view = std::move(view);
    _view->listen(notice::PageViewerReady, this, &ReaderMediator::onViewerReady);
}

void ReaderMediator::joinedStage()
{
    stage()->listen(view::Resize, this, &ReaderMediator::onStageResized);
    // Resize tells only of later changes, so the present size is taken here.
    onStageResized();
}

void ReaderMediator::onStageResized()
{
    // A square stage counts as upright. After tearDown() there is no controller.
    if (_controller)
        _controller->setUserDisplay(
            stage()->width() > stage()->height() ? BookPages::Double : BookPages::Single);
}

void ReaderMediator::onViewerReady()
{
    dispatchBubbling(notice::HideLoadingProgress);
    // Heard once: a second time would add the listeners of listenToViewer() again and run them
    // twice.
    _view->unlistenAll(notice::PageViewerReady, this);
    _viewer = _view->componentMediator();
    listenToViewer();
    // What came before there was a viewer is handed over now.
    _viewer->setAnnotationsList(_annotationSets);
    setBookmarks(_bookmarks);
    // Last, since the answers for pages and drawings go to _viewer without a check.
    _controller->bookReaderReady();
}

// ---- What the controller has found

void ReaderMediator::listenToController()
{
    // Given to the viewer as it comes.
    static const std::pair<EventType, void (BookViewerMediator::*)(const Value&)> given[] = {
        { Tell::BOOTSTRAP_DATA_RESULT, &BookViewerMediator::setConfigData },
        { ReaderController::NEXT_PAGE_DATA_RESULT, &BookViewerMediator::preparePage },
        { Tell::READYTOUSE_RESULT, &BookViewerMediator::setResourceDrawerList },
        { Tell::COLLECTIONS_RESULT, &BookViewerMediator::setCollections },
    };
    for (const auto& [type, give] : given)
        _controller->listen(type, this, [this, give = give](Event& event) {
            // refreshHint() can ask for the list before the viewer is there; that answer is
            // dropped, and bookReaderReady() asks again.
            if (_viewer)
                ((*_viewer).*give)(event.info()["data"]);
        });

    _controller->listen(Tell::PAGE_DATA_RESULT, this, &ReaderMediator::onPageData);
    _controller->listen(Tell::PAGE_BUTTON_DATA_RESULT, this, &ReaderMediator::onPageButtons);
    _controller->listen(Tell::DRAWING_TOOLS_DATA_RESULT, this, &ReaderMediator::onDrawing);
    _controller->listen(Tell::ADD_RESOURCE_RESULT, this, &ReaderMediator::onResourceAdded);
    // The callback has travelled through the request, so the data reaches whoever asked for that
    // item.
    _controller->listen(Tell::CROP_DATA_RESULT, this,
        [](Event& event) { event.info()["callback"].call({ event.info()["data"] }); });
    _controller->listen(Tell::DRAWING_TOOLS_SET_DATA_RESULT, this, &ReaderMediator::tearDownOnceStored);
}

void ReaderMediator::onPageData(Event& event)
{
    if (!_controller->hasSameMarks(event.info()["request"])) // else somebody may be writing in one
        _viewer->setPageButtonData(nullptr);
    _viewer->setPageData(event.info()["data"]);
}

void ReaderMediator::onPageButtons(Event& event)
{
    _viewer->setPageButtonData(event.info()["data"]);
    // The answer may come when the viewer has gone, hence the check.
    ask(*this, Tell::IS_FAVORITE, Value::object({ { "resource_id", _controller->currentPageId() } }),
        [this](const Value& isFavorite) {
            if (_viewer)
                _viewer->setIsFavorite(isFavorite.toBool());
        });
}

void ReaderMediator::onDrawing(Event& event)
{
    // Opened under the place it was loaded for, so that it stays tied to that page and set even
    // when another is shown.
    const auto& page = _controller->drawingPlace();
    const auto drawing = _drawing.newest(page, event.info()["data"]);
    _viewer->setDrawingToolsData(drawing);
    // As it comes back while nobody draws: the same document may be written in many ways.
    _drawing.open(page, drawing.isNothing() ? drawing : document::text(_viewer->drawingToolsData()));
}

void ReaderMediator::onResourceAdded(Event& event)
{
    const auto id = event.info()["data"];
    if (id.isNothing()) {
        const auto resource = event.info()["request"];
        // Runs when the user answers the dialog, by which time the reader may be gone.
        const auto retry = [=, this] {
            if (_controller)
                _controller->resourceInfoStoreDb(Value::object({ { "infoDB", resource } }));
        };
        // While the reader is closing no retry is offered, since the controller it needs is about
        // to go.
        sayNotAdded(*this, resource["title"].toText(), _isTearingDown ? std::function<void()>() : retry);
    } else {
        // What is added also goes on the ready-to-use list, and the answer to that reads the list
        // anew.
        _controller->addReadyToUse(
            Value::object({ { "items", Value::list({ Value::object({ { "resource_id", id } }) }) } }));
        _viewer->openSidePanel();
    }
    // On failure as well, or a dispose() that waits for this store would not finish.
    tearDownOnceStored();
}

// ---- What the viewer says

void ReaderMediator::listenToViewer()
{
    // Done by the controller, and of no interest further up.
    static const std::pair<EventType, void (*)(ReaderController&, const Value&)> done[] = {
        { Said::NEXT_PAGE_REQUEST,
            [](auto& controller, auto&) {
                controller.getNextPage();
            } },
        { Said::PREV_PAGE_REQUEST,
            [](auto& controller, auto&) {
                controller.getPrevPage();
            } },
        { Said::SEARCH_PAGE_REQUEST,
            [](auto& controller, auto& info) {
                controller.searchPage(info);
            } },
        { Said::CURRENT_PAGE_ID_REQUEST,
            [](auto& controller, auto& info) {
                info["callback"].call({ controller.resourceInfoPrepareObjDb(info) });
            } },
        { Said::STORE_DB_RESOURCE_REQUEST,
            [](auto& controller, auto& info) {
                controller.resourceInfoStoreDb(info);
            } },
        { Said::RESOURCES_DRAWER_REQUEST,
            [](auto& controller, auto&) {
                controller.getReadyToUse();
            } },
        { Said::READYTOUSE_ADD_REQUEST,
            [](auto& controller, auto& info) {
                controller.addReadyToUse(info);
            } },
        { Said::READYTOUSE_REMOVE_REQUEST,
            [](auto& controller, auto& info) {
                controller.removeReadyToUse(info);
            } },
        { Said::ADD_LINK_REQUEST,
            [](auto& controller, auto& info) {
                controller.addPageLink(info);
            } },
        { Said::UPDATE_LINK_REQUEST,
            [](auto& controller, auto& info) {
                controller.updatePageLink(info);
            } },
        { Said::REMOVE_LINK_REQUEST,
            [](auto& controller, auto& info) {
                controller.removePageLink(info);
            } },
        { Said::GET_COLLECTIONS,
            [](auto& controller, auto&) {
                controller.getCollections();
            } },
        { Tell::COMPARATOR_ITEM_DATA_REQUEST,
            [](auto& controller, auto& info) {
                controller.getComparatorItemRequest(info);
            } },
    };
    for (const auto& [type, act] : done)
        _viewer->listen(type, this, [this, act = act](Event& event) {
            event.stopImmediatePropagation();
            act(*_controller, event.info());
        });

    for (const auto& type : { Tell::OPEN_MAPS_PLAYER_REQUEST, Tell::OPEN_LESSONS_PLAYER_REQUEST,
             Tell::DOWNLOAD_BOOK_PART_REQUEST, notice::DeleteBookPartRequest, Tell::OPEN_GLOSSARY,
             Tell::ANNOTATION_LIST_SELECTION, Tell::ADD_ANNOTATION_LIST, Tell::RENAME_ANNOTATION_LIST,
             Tell::REMOVE_ANNOTATION_LIST, Tell::TOGGLE_CALCULATOR })
        _viewer->listen(type, this, &ReaderMediator::passOn);

    _viewer->listen(Said::PAGE_LOADED, this, &ReaderMediator::onPageLoaded);
    _viewer->listen(PageViewer::AnnotationsChanged, this, [this] { _drawing.changed(); });
    _viewer->listen(Said::PAGE_BUTTON_CLICKED, this, &ReaderMediator::onPageButtonClicked);
    _viewer->listen(Said::TOGGLE_RESOURCES_PANEL, this, &ReaderMediator::onToggleResourcesPanel);
    for (const auto& type : { Tell::ADD_FAVORITE, Tell::REMOVE_FAVORITE })
        _viewer->listen(type, this, &ReaderMediator::onFavorite);
    _viewer->listen(Said::PLAY_RESOURCE_REQUEST, this,
        [this](Event& event) { dispatch(BookApplicationEvent(Tell::PLAY_RESOURCE_REQUEST, event.info())); });
    // Goes on to the host, which closes the book when the reader has gone.
    _viewer->listen(notice::CloseReaderClick, this, [this](Event& event) { dispatch(*event.clone()); });
}

void ReaderMediator::passOn(Event& event)
{
    // The viewer's event ends here and a copy goes out from this view, where those above can
    // listen.
    event.stopImmediatePropagation();
    dispatch(*event.clone());
}

void ReaderMediator::onPageLoaded()
{
    // First, because isDrawingInView() compares with the target that this sets.
    _controller->onPageLoaded();
    // Until now the drawing of the page before was in view. Who has only turned the tablet writes on.
    if (!_controller->isDrawingInView()) {
        // Writing ends before the drawing is closed, so the last of it still belongs to the old
        // page; only then is the new one loaded.
        _viewer->finishWriting();
        _drawing.close();
        _controller->loadDrawingToolsData();
    }

    const auto history = _viewer->getHistory();
    const auto last = history.at(history.size() - 1)["id"];
    const auto& shown = _controller->currentPageData().items();
    // The page that the last entry leads back to is in view, so the entry has served.
    if (std::any_of(shown.begin(), shown.end(), [&](const Value& page) { return page["id"] == last; }))
        _viewer->popHistory();
    // Later, so the page is finished first; the reader may have been torn down by then.
    callLater([this] {
        if (_controller)
            _controller->readAhead();
    });
}

// A link to another page leads back, too.
void ReaderMediator::onPageButtonClicked(Event& event)
{
    auto row = event.info();
    const auto type = row["resource_type_code"];
    // The half is kept too, as searchPage() can reopen a place by id and half.
    if (type == "page")
        _viewer->addToHistory(Value::object(
            { { "id", row["target_id"] }, { "title", _controller->getPageTitle(row["target_id"]) },
                { "half", _controller->currentHalf() } }));
    if (type == "collection")
        row.set("forceClose", true);
    dispatch(BookApplicationEvent(Tell::PLAY_RESOURCE_REQUEST, row));
}

void ReaderMediator::onFavorite(Event& event)
{
    // With info it says which resource is meant; without, the page in view is meant and its id is
    // filled in.
    if (!event.info().isNothing())
        return passOn(event);
    event.stopImmediatePropagation();
    dispatch(BookApplicationEvent(
        event.type(), Value::object({ { "resource_id", _controller->currentPageId() } }), true));
}

void ReaderMediator::onToggleResourcesPanel(Event& event)
{
    event.stopImmediatePropagation();
    auto info = event.info();
    // Makes the missing levels: with book 7, an empty info ends up with
    // invokeParams.preselectedFilter.book_id = 7. The returned Value refers to the object inside,
    // so setting a key on it reaches info.
    const auto ensured = [](Value object, const char* key) {
        if (!object[key].isObject())
            object.set(key, Value::object());
        return object[key];
    };
    const auto& config = _controller->bootstrapData();
    if (info.isObject() && config["book_id"].isTruthy() && config["book_resource_id"].isTruthy())
        ensured(ensured(info, "invokeParams"), "preselectedFilter").set("book_id", config["book_id"]);
    dispatch(BookApplicationEvent(Tell::TOGGLE_RESOURCES_PANEL, info, true));
}

// ---- What the engine gives

void ReaderMediator::setBookmarks(const Value& favorites)
{
    _bookmarks = favorites;
    if (!_viewer)
        return;
    const auto shown = _controller->currentPageId();
    bool isShownMarked = false;
    auto pages = Value::list();
    for (const auto& row : favorites.items()) {
        if (row["resource_type_id"].toInt() != books::resourceType::Page)
            continue;
        pages.append(row);
        isShownMarked = isShownMarked || row["resource_id"].isSameId(shown);
    }
    _viewer->setBookmarks(pages);
    _viewer->setIsFavorite(isShownMarked); // its bookmark may have been taken away in the list
}

void ReaderMediator::setAnnotationsList(const Value& sets)
{
    _annotationSets = sets["data"];
    if (_viewer) {
        // The drawing in view is finished and saved while it still belongs to the old set;
        // preventSaving leaves out the save.
        _viewer->finishWriting();
        if (!sets["preventSaving"].toBool())
            _drawing.save();
        _viewer->setAnnotationsList(_annotationSets);
    }
    _controller->setSelectedAnnotationId(sets["selectedId"]);
    if (_viewer && _viewer->isPageReady()) // else the page that comes brings its own, and what is seen stays
        _controller->loadDrawingToolsData();
}

void ReaderMediator::refreshHint()
{
    _controller->getReadyToUse();
    // Asks for the marks again without opening the page anew or touching its drawing.
    if (_viewer)
        _controller->onPageLoaded();
}

void ReaderMediator::setResourcesOpened(bool areOpened)
{
    if (_viewer)
        _viewer->setResourcesOpened(areOpened);
}

// ---- Drawings, and the end

// Null on a page that has none and never had.
Value ReaderMediator::drawing() const
{
    const auto drawing = _viewer ? _viewer->drawingToolsData() : Value();
    const auto xml = drawing.toXml();
    const auto annotations = xml ? xml->child(u"annotations") : nullptr;
    const bool isEmpty = xml && (!annotations || annotations->elements().empty());
    // An empty document is returned when there was something before, so that the erased strokes
    // can be overwritten in the store.
    return isEmpty && _drawing.last().isNothing() ? Value() : document::text(drawing);
}

void ReaderMediator::dispose()
{
    // A resize from here on would open the page anew in the middle of closing.
    if (stage())
        stage()->unlistenAll(this);
    // What is still being written must be in the document before close() ends the drawing; a store
    // started there is then waited for.
    if (_viewer)
        _viewer->finishWriting();
    _drawing.close();
    _isTearingDown = true;
    tearDownOnceStored();
}

void ReaderMediator::tearDownOnceStored()
{
    const auto isStoring = [](const auto& request) {
        return dynamic_cast<AddResourceRequest*>(request.get())
            || dynamic_cast<DrawingToolsSetDataRequest*>(request.get());
    };
    // With nothing left to store the teardown runs at once, else the result of the last store
    // brings it here again.
    if (_isTearingDown && std::none_of(children().begin(), children().end(), isStoring))
        tearDown();
}

void ReaderMediator::tearDown()
{
    // removeFromParent() may drop the last owner while this still runs.
    const auto hold = self<ReaderMediator>();
    _isTearingDown = false;
    // The member is empty from here, so retries and reading ahead see that the reader has gone;
    // the local keeps the controller alive, since this may run within one of its events.
    const auto controller = std::exchange(_controller, nullptr);
    controller->unlistenAll(this);
    if (_viewer)
        _viewer->unlistenAll(this);
    _view->dispose();
    _view->removeFromParent();
    // Before removeFromParent(), as it needs the parents to bubble up through.
    dispatchBubbling(notice::DisposeComplete);
    removeFromParent();
    _viewer = nullptr;
}

} // namespace engine
