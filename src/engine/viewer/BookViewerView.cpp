/*
 * Ties the parts of the reader screen together. Each part is hooked up in partAdded() when the
 * skin offers it; from then on its events either change other parts here or leave the screen as
 * its own, and data given from outside is spread over the parts. openBar() keeps the three tool
 * bars from being open together. skinState() is worked out from what is visible, so a change of
 * visibility that matters to it has to be followed by invalidateSkinState(). The screen also keeps
 * the pages that links have led away from, and hands the comparator's items back to its panel when
 * it closes.
 */
#include "engine/viewer/BookViewerView.h"

#include "books/ResourceType.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookZoomEvent.h"
#include "engine/viewer/BookReaderDefaultSkin.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {

using Navigation = BookNavigationEvent;

static bool isSelected(const Event& event)
{
    // Toggle events carry the new state of their button here, true when it has just been switched
    // on.
    return event.info()["selected"].toBool();
}

BookViewerView::BookViewerView()
{
    // Registers the default skin before this view can need one.
    addViewerSkins();
}

void BookViewerView::send(EventType type, const Value& info)
{
    dispatch(Navigation(type, info, true));
}

// As this screen's own, for what comes from a part that nobody outside knows.
void BookViewerView::sendAgain(Event& event)
{
    // Other listeners on the same part still hear the original; it just goes no further up. The
    // copy starts from this screen, where the mediator listens.
    event.stopPropagation();
    dispatch(*event.clone());
}

// ---- The parts

void BookViewerView::partAdded(const PartSlot& part)
{
    // _userResources is told of every part, whatever the chain below does with it.
    _userResources.partAdded(part);
    // The handlers look up other parts when an event arrives and not when they are registered, so
    // the order in which the skin offers the parts doesn't matter for them.
    if (part == pageViewer)
        listenToPage();
    else if (part == bottomBar)
        listenToBottomBar();
    else if (part == prevPage)
        prevPage->listen(pointer::Click, this, [this] { send(Navigation::PREV_PAGE_REQUEST); });
    else if (part == nextPage)
        nextPage->listen(pointer::Click, this, [this] { send(Navigation::NEXT_PAGE_REQUEST); });
    else if (part == printBtn)
        printBtn->listen(pointer::Click, this, &BookViewerView::print);
    else if (part == topBar) {
        topBar->listen(notice::CloseReaderClick, this, &BookViewerView::sendAgain, { .priority = 1 });
        topBar->listen(TopBarView::BackHistoryClick, this, &BookViewerView::goBack);
    } else if (part == drawingToolsBar)
        drawingToolsBar->listen(
            Navigation::DRAWING_TOOLS_ACTIVATED, this, [this] { bottomBar->disableTools(); });
    else if (part == bookToolsBar)
        bookToolsBar->listen(Navigation::TOGGLE_CAPTURE, this,
            [this](Event& event) { pageViewer->toggleDrag(isSelected(event)); });
    else if (part == bookIndex)
        bookIndex->listen(
            Navigation::TOGGLE_INDEX, this, [this](Event& event) { toggleIndex(isSelected(event)); });
    else if (part == comparatorPanel)
        comparatorPanel->listen(pointer::Click, this, &BookViewerView::openComparator);
    else if (part == bookmarksPanel)
        bookmarksPanel->listen(Navigation::PLAY_RESOURCE_REQUEST, this, &BookViewerView::closeBookmarks);
    else if (part == resourceSidePanel)
        resourceSidePanel->listen(Navigation::PLAY_RESOURCE_REQUEST, this, &BookViewerView::sendAgain);
}

void BookViewerView::listenToPage()
{
    // The mediator waits for this notice and passes it on as the sign that the screen can take
    // data.
    pageViewer->listen(view::CreationComplete, this, [this] { dispatch(notice::PageViewerReady); });
    // The tools get the board at every page load, so they work on the one the viewer has at that
    // time.
    pageViewer->listen(Navigation::PAGE_LOADED, this,
        [this] { drawingToolsBar->setToolComponent(pageViewer->annotationsBoard()); });
    // The viewer may change this mode by itself, and the button has to follow.
    pageViewer->listen(PageZoom::DragActiveChange, this, &BookViewerView::showDragMode);
    // The mediator relays the request types and not these two, so each is stopped and sent under
    // the name that is relayed.
    pageViewer->listen(Navigation::EDIT_USER_LINK, this, [this](Event& event) {
        event.stopPropagation();
        send(Navigation::UPDATE_LINK_REQUEST, event.info());
    });
    pageViewer->listen(Navigation::REMOVE_USER_LINK, this, [this](Event& event) {
        event.stopPropagation();
        send(Navigation::REMOVE_LINK_REQUEST, event.info());
    });
}

void BookViewerView::listenToBottomBar()
{
    // Makes a handler for one bar. It captures a reference to the member and not the pointer in
    // it, so the bar may be added after this runs; by the time of the event it must be there.
    const auto toggles = [this](auto& bar) {
        return [this, &bar](Event& event) {
            toggleBar(*bar, event);
        };
    };
    bottomBar->listen(Navigation::TOGGLE_DRAWING_TOOLS_PANEL, this, toggles(drawingToolsBar));
    bottomBar->listen(Navigation::TOGGLE_BOOK_TOOLS_PANEL, this, toggles(bookToolsBar));
    bottomBar->listen(Navigation::TOGGLE_ADD_RESOURCES_PANEL, this, toggles(addResourceToolsBar));
    bottomBar->listen(Navigation::TOGGLE_RESOURCES_PANEL, this, &BookViewerView::toggleResources);
    bottomBar->listen(Navigation::TOGGLE_BOOKMARKS, this, &BookViewerView::toggleBookmarks);
    bottomBar->listen(
        Navigation::TOGGLE_INDEX, this, [this](Event& event) { toggleIndex(isSelected(event)); });

    bottomBar->listen(BookZoomEvent::ZOOM_INC, this, [this] { zoomBy(1); });
    bottomBar->listen(BookZoomEvent::ZOOM_DEC, this, [this] { zoomBy(-1); });
    for (const auto& mode : { BookZoomEvent::TOGGLE_DRAG_ZOOM, BookZoomEvent::TOGGLE_SELECTIVE_ZOOM,
             BookZoomEvent::CLICK_RESET_ZOOM })
        bottomBar->listen(mode, this, &BookViewerView::onZoomMode);
}

// ---- The book and its pages

void BookViewerView::setConfigData(const Value& config)
{
    // The glossary and print buttons stay hidden on Android and iPad, whatever the config says.
    // They are checked because a skin may leave them out, while the index, the page viewer and the
    // bars used here must exist.
    const auto device = PlatformInfo::current();
    const bool isMobile = device.isAndroid() || device.systemName.contains("iPad");
    if (bookToolsBar->glossaryButton)
        bookToolsBar->glossaryButton->show(config["hasGlossary"].toBool() && !isMobile);
    if (printBtn)
        printBtn->show(config["printable"].toBool() && !isMobile);

    // The answer comes back through setCollections().
    send(Navigation::GET_COLLECTIONS);
    // Sent from the bottom bar as if its button had been pressed, so it takes the usual way to
    // toggleIndex(). Without sections the index stays closed.
    if (config["showIndex"].toBool() && bookIndex->bookStructure().size() > 0)
        bottomBar->dispatch(Navigation::toggle(Navigation::TOGGLE_INDEX, true));

    const auto book = config["currentBook"]["book"];
    topBar->setTitle(book["title"].toText());
    bookIndex->setBookTitle(book["title_long"].toText());
    pageViewer->setConfigData(config);
}

void BookViewerView::setPageData(const Value& record)
{
    bottomBar->disableTools();
    _pageData = record;

    // A printed spread is called "12 - 13"; each half of it has its side of that.
    auto label = record["label"].toText();
    // For "12 - 13" the right half gives "13" and any other half gives "12". A label without " - "
    // stays whole, and the check for it also guarantees that a second element exists.
    if (record["currentHalf"].isTruthy() && label.contains(" - "))
        label = label.split(" - ")[record["currentHalf"].toText() == "right" ? 1 : 0];
    bottomBar->setPageLabel(label);
    pageViewer->setPageData(record);
}

void BookViewerView::setBookmarks(const Value& rows)
{
    // With no bookmarks left, the page in view can't be one either. A list with rows says nothing
    // about this page, which is left to setIsFavorite().
    if (rows.size() == 0)
        setIsFavorite(false);
    if (bookmarksPanel)
        bookmarksPanel->setData(rows);
}

void BookViewerView::setAnnotationsList(const Value& sets)
{
    if (annotationsPanel)
        annotationsPanel->setData(sets);
}

void BookViewerView::setBookIndexData(const Value& index)
{
    bookIndex->setBookStructure(index["book_structures"]);
    bookIndex->setLeftParts(index["notYetDownloaded"]);
}

void BookViewerView::print()
{
    // Starts from the parent, so the request doesn't pass through this screen or its mediator.
    if (parent())
        parent()->dispatchBubbling(notice::PrintRequest);
}

void BookViewerView::dispose()
{
    // The comparator is a child of the parent and not of this screen, so it would stay behind if
    // it weren't closed here.
    closeComparator();
    if (pageViewer)
        pageViewer->dispose();
}

// ---- Zoom. Whatever else is begun puts its modes off.

void BookViewerView::zoomBy(double step)
{
    pageViewer->setZoomMultipier(pageViewer->zoomMultipier() + step);
}

void BookViewerView::onZoomMode(Event& event)
{
    event.stopPropagation();
    // Drawing and zoom modes exclude each other. The other direction is the
    // DRAWING_TOOLS_ACTIVATED listener, which puts off the tools of the bottom bar.
    drawingToolsBar->disableTools();
    if (event.type() == BookZoomEvent::TOGGLE_DRAG_ZOOM) {
        pageViewer->setDragActive(isSelected(event));
        // The mode is read back from the viewer even if it reported no change, because the button
        // may show a mode that the viewer didn't take.
        showDragMode();
    } else if (event.type() == BookZoomEvent::TOGGLE_SELECTIVE_ZOOM) {
        pageViewer->setSelectiveZoomActive(isSelected(event));
    } else {
        // What remains is CLICK_RESET_ZOOM, the third type registered for this handler.
        pageViewer->resetZoom();
    }
}

// Its button isn't lit while there is nothing to move.
void BookViewerView::showDragMode()
{
    if (const auto& button = bottomBar->zoomToolsBar->dragZoomBtn)
        button->setSelected(pageViewer->dragActive());
}

// ---- Bars and panels

void BookViewerView::openBar(View* bar)
{
    // A null bar closes all three, which toggleIndex() and toggleResources() use to clear the
    // page. The skin state is invalidated through closeBar() for the bars that are not opened.
    for (View* each : { static_cast<View*>(drawingToolsBar.get()), static_cast<View*>(bookToolsBar.get()),
             static_cast<View*>(addResourceToolsBar.get()) }) {
        if (each == bar)
            bar->setVisible(true);
        else
            closeBar(*each);
    }
    bottomBar->disableTools();
}

void BookViewerView::closeBar(View& bar)
{
    // This bar has a close() of its own, which is used in place of merely hiding it.
    if (&bar == addResourceToolsBar.get())
        addResourceToolsBar->close();
    else
        bar.setVisible(false);
    invalidateSkinState();
}

void BookViewerView::toggleBar(View& bar, const Event& event)
{
    if (isSelected(event))
        return openBar(&bar);
    closeBar(bar);
    // closeBar() only deals with the bar itself, so the drawing tool has to be put down
    // separately.
    if (&bar == drawingToolsBar.get())
        drawingToolsBar->disableTools();
}

// The collections come in place of the panel of all resources, which the core opens.
void BookViewerView::toggleResources(Event& event)
{
    // The event isn't stopped here, so the mediator relays it and the core hears of the closing
    // too.
    if (!isSelected(event)) {
        if (collectionBar)
            collectionBar->setVisible(false);
        return;
    }
    openBar(nullptr);
    if (resourceSidePanel)
        resourceSidePanel->collapse();
    if (!collectionBar)
        return;
    // With collections the bar is shown and the event ends here, so the core doesn't open its
    // panel as well. Without them the event goes on, and the button is unlit until
    // setResourcesOpened() reports what the core did.
    if (collectionBar->data().size() > 0) {
        collectionBar->setVisible(true);
        event.stopPropagation();
    } else {
        bottomBar->bookToolsBar->resourcesBtn->setSelected(false);
    }
}

void BookViewerView::setResourcesOpened(bool isOpened)
{
    auto& tools = *bottomBar->bookToolsBar;
    tools.resourcesBtn->setSelected(isOpened);
    tools.selectButton(tools.resourcesBtn.get());
    if (collectionBar)
        collectionBar->setVisible(isOpened);
}

void BookViewerView::setCollections(const Value& items)
{
    const auto& rows = items.items();
    const auto favorites = std::find_if(rows.begin(), rows.end(),
        [](const Value& row) { return row["resource_id"].toInt() == books::resourceType::Favorites; });
    // The favorites are taken out of the list before it is shown. The removal goes through a copy
    // because items is const, and counts on both sharing one list, so the caller's list loses the
    // row too. The iterators are not used after this.
    if (favorites != rows.end())
        Value(items).removeAt(favorites - rows.begin());
    if (collectionBar)
        collectionBar->setData(items);
}

void BookViewerView::toggleIndex(bool isShown)
{
    bookIndex->setVisible(isShown);
    // The index can also be closed by itself or by the shade beside it, so the bottom bar is told
    // each time.
    bottomBar->setIndexOpen(isShown);
    // Comes after the change of visibility, from which skinState() is worked out.
    invalidateSkinState();
    if (isShown)
        openBar(nullptr);
    else
        bottomBar->disableTools();
}

QString BookViewerView::skinState() const
{
    // The state can be asked for before the skin has offered all parts, so a missing part counts
    // as closed.
    const auto isOpen = [](const auto& part) {
        return part && part->isVisible();
    };
    // The order decides when several are open: the index goes before drawing, and drawing before
    // the other bars. The names have to match those that BookReaderDefaultSkin asks for.
    if (isOpen(bookIndex))
        return "indexOpen";
    if (isOpen(drawingToolsBar))
        return "drawing";
    return isOpen(bookToolsBar) || isOpen(addResourceToolsBar) ? "tools" : "normal";
}

void BookViewerView::toggleBookmarks()
{
    if (!bookmarksPanel)
        return;
    if (bookmarksPanel->isVisible())
        return closeBookmarks();
    bookmarksPanel->setVisible(true);
    // Registered at each opening and taken off in closeBookmarks(), so the stage is listened to
    // only while the panel is open.
    stage()->listen(pointer::Press, this, &BookViewerView::closeBookmarks);
}

// Also at the next press beside the panel, which keeps those on itself.
void BookViewerView::closeBookmarks()
{
    // The stage isn't part of this screen, so a listener left there would go on calling after the
    // panel has closed.
    stage()->unlisten(pointer::Press, this, &BookViewerView::closeBookmarks);
    bookmarksPanel->setVisible(false);
    // The panel may have been closed by a press elsewhere or by playing a resource, and the button
    // wouldn't know of it.
    if (bottomBar->favoriteButton)
        bottomBar->favoriteButton->setExpanded(false);
}

void BookViewerView::setResourceDrawerList(const Value& rows)
{
    if (resourceSidePanel)
        resourceSidePanel->setResourceDrawerList(rows);
}

void BookViewerView::openSidePanel()
{
    if (resourceSidePanel)
        resourceSidePanel->expand();
}

// It lies over the whole reader, so beside this screen.
void BookViewerView::openComparator()
{
    if (_comparator) // a second tap, before it was laid out
        return;
    bottomBar->bookToolsBar->selectButton(nullptr);
    _comparator = parent()->make<Comparatore>();
    _comparator->fillParent();
    _comparator->listen(Comparatore::Close, this, &BookViewerView::closeComparator);
    // What the comparator sends doesn't pass through this screen on its way up, as the two lie
    // side by side. It is sent again from here to reach those who listen to the screen.
    _comparator->listen(BookApplicationEvent::COMPARATOR_ITEM_DATA_REQUEST, this, &BookViewerView::sendAgain);
    _comparator->listen(Navigation::REMOVE_RESOURCE_FROM_COMPARATOR, this,
        [this](Event& event) { send(Navigation::REMOVE_RESOURCE_FROM_COMPARATOR, event.info()); });
    // Filled after the listeners are in place, so a request for item data made while filling is
    // heard.
    _comparator->setData(comparatorPanel->items());
}

// What it shows is found again as it was left, as long as the book is open.
void BookViewerView::closeComparator()
{
    // The member is emptied first, so a further call, such as the one from dispose(), finds
    // nothing to do. The local pointer keeps the comparator alive to the end, even when its own
    // Close event led here.
    const auto comparator = std::exchange(_comparator, nullptr);
    if (!comparator)
        return;
    // openComparator() reads these items from the panel the next time.
    comparatorPanel->setItems(comparator->getData());
    comparator->removeFromParent();
}

// ---- The way back

void BookViewerView::saveHistory(const Value& entry)
{
    // The list is made with the first entry, so null means that no link has been followed yet.
    // After the last entry is popped it is an empty list and not null.
    if (_history.isNull())
        _history = Value::list();
    _history.append(entry);
    topBar->setHistory(_history);
}

Value BookViewerView::popHistory()
{
    if (_history.size() == 0)
        return {};
    // Taken out before the removal, since it is the return value.
    const auto last = _history.at(_history.size() - 1);
    _history.removeAt(_history.size() - 1);
    topBar->setHistory(_history);
    return last;
}

void BookViewerView::goBack()
{
    // The entry leaves the history before the page is asked for, so nobody has to pop it later. An
    // entry with title "12", id 5 and half "left" becomes a search for page "12" with the same id
    // and half.
    const auto left = popHistory();
    send(Navigation::SEARCH_PAGE_REQUEST,
        Value::object({ { "page", left["title"] }, { "id", left["id"] }, { "half", left["half"] } }));
}

} // namespace engine
