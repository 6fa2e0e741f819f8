/*
 * Passes events from the book screen on to whoever listens to this view, and data from outside on
 * to the screen. setBookViewer() attaches the screen, setConfigData() keeps the book's config and
 * fills the index from its database, and dispose() lets go of both. Calls made without a screen
 * are dropped or answered with null or false, except that a config is still kept. The index is
 * gathered here, with the pages of each section and the download parts that still lack something.
 */
#include "engine/viewer/BookViewerMediator.h"

#include "books/DBManagerV2.h"
#include "books/ResourceType.h"
#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookNavigationEvent.h"

#include <map>
#include <ranges>

using namespace runtime;

namespace engine {

// What the core hears as the screen says it.
static const EventType relayed[] = {
    notice::CloseReaderClick,
    BookNavigationEvent::PAGE_LOADED,
    PageViewer::AnnotationsChanged,
    BookNavigationEvent::NEXT_PAGE_REQUEST,
    BookNavigationEvent::PREV_PAGE_REQUEST,
    BookNavigationEvent::SEARCH_PAGE_REQUEST,
    BookNavigationEvent::TOGGLE_RESOURCES_PANEL,
    BookNavigationEvent::OPEN_MAPS_PLAYER_REQUEST,
    BookNavigationEvent::OPEN_LESSONS_PLAYER_REQUEST,
    BookNavigationEvent::STORE_DB_RESOURCE_REQUEST,
    BookNavigationEvent::DOWNLOAD_BOOK_PART_REQUEST,
    BookNavigationEvent::DELETE_BOOK_PART_REQUEST,
    BookNavigationEvent::OPEN_GLOSSARY,
    BookNavigationEvent::RESOURCES_DRAWER_REQUEST,
    BookNavigationEvent::ADD_LINK_REQUEST,
    BookNavigationEvent::REMOVE_LINK_REQUEST,
    BookNavigationEvent::UPDATE_LINK_REQUEST,
    BookNavigationEvent::READYTOUSE_ADD_REQUEST,
    BookNavigationEvent::READYTOUSE_REMOVE_REQUEST,
    BookNavigationEvent::GET_COLLECTIONS,
    BookNavigationEvent::PLAY_RESOURCE_REQUEST,
    BookNavigationEvent::TOGGLE_CAPTURE,
    BookNavigationEvent::TOGGLE_CALCULATOR,
    BookApplicationEvent::ADD_FAVORITE,
    BookApplicationEvent::REMOVE_FAVORITE,
    BookApplicationEvent::COMPARATOR_ITEM_DATA_REQUEST,
    BookApplicationEvent::ANNOTATION_LIST_SELECTION,
    BookApplicationEvent::ADD_ANNOTATION_LIST,
    BookApplicationEvent::RENAME_ANNOTATION_LIST,
    BookApplicationEvent::REMOVE_ANNOTATION_LIST,
};

// Listeners are registered with this object as their owner, by which dispose() finds them again.
// An earlier screen is not detached here, so dispose() has to come before another one is set.
void BookViewerMediator::setBookViewer(std::shared_ptr<BookViewerView> screen)
{
    _bookViewer = std::move(screen);
    // These types go out again unchanged. The four below have handlers of their own because they
    // are rebuilt, answered or served from here.
    for (const auto& type : relayed)
        _bookViewer->listen(type, this, &BookViewerMediator::relay);
    _bookViewer->listen(notice::PageViewerReady, this, &BookViewerMediator::onReady);
    _bookViewer->listen(BookNavigationEvent::PAGE_BUTTON_CLICKED, this, &BookViewerMediator::onPageButton);
    _bookViewer->listen(
        BookNavigationEvent::CURRENT_PAGE_ID_REQUEST, this, &BookViewerMediator::onCurrentPageRequest);
    _bookViewer->listen(
        BookNavigationEvent::BOOK_INDEX_DATA_REQUEST, this, &BookViewerMediator::onIndexRequest);
}

void BookViewerMediator::dispose()
{
    if (!_bookViewer)
        return;
    // The listeners go first, so nothing that the screen sends while it closes is relayed. It is
    // then disposed of while still in its parent, and the pointer is cleared last, which makes a
    // second call harmless to the rest.
    _bookViewer->unlistenAll(this);
    _bookViewer->dispose();
    _bookViewer->removeFromParent();
    _bookViewer = nullptr;
    _config = {};
}

void BookViewerMediator::relay(Event& event)
{
    // Stops the original for later listeners on the screen as well, so that the copy sent from
    // here is the one that counts.
    event.stopImmediatePropagation();
    dispatch(*event.clone());
}

void BookViewerMediator::onReady()
{
    dispatchBubbling(notice::PageViewerReady);
}

void BookViewerMediator::onPageButton(Event& event)
{
    event.stopImmediatePropagation();
    // Only the type and the info are carried over into the new event.
    dispatch(BookNavigationEvent(event.type(), event.info()));
}

// The core makes a record of the picture that is being taken, and answers with it.
void BookViewerMediator::onCurrentPageRequest(Event& event)
{
    event.stopImmediatePropagation();
    ask(*this, event.type(), event.info(), [this](const Value& record) {
        // The screen is checked when the answer comes, since dispose() may have been called after
        // the question.
        if (_bookViewer)
            _bookViewer->setResourceRecord(record);
    });
}

void BookViewerMediator::onIndexRequest(Event& event)
{
    event.stopImmediatePropagation();
    loadIndex();
}

void BookViewerMediator::setConfigData(const Value& config)
{
    // Kept even without a screen, so that an index request from a screen set later can be served.
    _config = config;
    if (!_bookViewer)
        return;
    // The index must be there first: the screen's setConfigData() opens it only if it already has
    // sections.
    loadIndex();
    _bookViewer->setConfigData(config);
}

// The sections of the book, each with its pages. A chapter of lessons alone begins with the first of them.
void BookViewerMediator::loadIndex()
{
    const auto data = _config["dataManager"].to<books::DBManagerV2>();
    if (!data || !_bookViewer)
        return;

    // Finds the resources of one type that are linked to a target. Assets are asked for only with
    // the sections of the book itself.
    const auto below = [&](const Value& target, const char* type, bool withAssets) {
        return data->getLinkedResourcesByTargets(Value::object(
            { { "target", target }, { "resource_type", type }, { "includeAssets", withAssets } }));
    };
    const auto sections = below(_config["book_resource_id"], "book_structure", true);
    std::map<double, Value> pagesOf;
    // Say chapter 10 has no pages and is followed by its lessons 11 and 12. Going backwards, 12
    // and 11 are stored first, so 10 can take the pages of 11, or those of 12 if 11 has none.
    for (auto section : sections.items() | std::views::reverse) { // a lesson comes after its chapter
        const auto id = section["resource_id"];
        auto pages = below(id, "page", false);
        if (pages.size() == 0) {
            const auto lessons = below(id, "book_structure", false);
            for (qsizetype next = 0; pages.size() == 0 && next < lessons.size(); ++next)
                pages = pagesOf[lessons.at(next)["resource_id"].toNumber()];
        }
        // Borrowed pages are stored too, so a section above a chapter can borrow from it in turn.
        // Setting them on the section counts on it sharing its data with the row in the list, as
        // the list is what goes to the screen.
        pagesOf[id.toNumber()] = pages;
        section.set("pages", pages);
    }
    // Null stands for a book that isn't split into parts, and an empty list for one whose parts
    // lack nothing. Besides its answer, addParts() writes its findings into the same sections.
    _bookViewer->setBookIndexData(Value::object({
        { "book_structures", sections },
        { "notYetDownloaded", _config["hasBookParts"].toBool() ? addParts(*data, sections) : nullptr },
    }));
}

// Of a book that is downloaded in parts: tells each section its part, and answers the parts that still miss
// something.
Value BookViewerMediator::addParts(books::DBManagerV2& data, const Value& sections)
{
    // This is done for all sections beforehand, because the loop over the parts reads it.
    for (auto section : sections.items())
        section.set("missingAssets",
            data.resourceMissingAssets(
                Value::object({ { "resource_id", section["resource_id"] }, { "resolve_links", true } })));

    auto notYetDownloaded = Value::list();
    const auto parts = data.getResources(Value::object(
        { { "resource_type_id", books::resourceType::DownloadPart }, { "book_id", _config["book_id"] } }));
    for (const auto& part : parts.items()) {
        // In these links the part is the target and the section is the resource.
        const auto links = data.getLinks(Value::object({ { "target_id", part["id"] } }));
        const auto isLinked = [&](const Value& section) {
            return std::any_of(links.items().begin(), links.items().end(),
                [&](const Value& link) { return link["resource_id"] == section["resource_id"]; });
        };
        bool isMissing = false;
        // The loop doesn't stop at the first gap, as every linked section has to learn its part.
        // If part 7 is linked to sections 20 and 21 and only 21 lacks something, both get part_id
        // 7, and 7 is listed once.
        for (auto section : sections.items()) {
            if (!isLinked(section))
                continue;
            section.set("hasDownloadPart", true);
            // A section linked to several parts ends with the id of the last one.
            section.set("part_id", part["id"]);
            isMissing = isMissing || !section["missingAssets"].isNull();
        }
        if (isMissing)
            notYetDownloaded.append(part["id"]);
    }
    return notYetDownloaded;
}

void BookViewerMediator::setPageData(const Value& record)
{
    // As in the setters below, data that arrives after dispose() ends here.
    if (_bookViewer)
        _bookViewer->setPageData(record);
}

void BookViewerMediator::preparePage(const Value& record)
{
    if (_bookViewer)
        _bookViewer->preparePage(record);
}

void BookViewerMediator::setPageButtonData(const Value& rows)
{
    if (_bookViewer)
        _bookViewer->setPageButtonData(rows);
}

void BookViewerMediator::setIsFavorite(bool isFavorite)
{
    if (_bookViewer)
        _bookViewer->setIsFavorite(isFavorite);
}

void BookViewerMediator::setBookmarks(const Value& rows)
{
    if (_bookViewer)
        _bookViewer->setBookmarks(rows);
}

void BookViewerMediator::setAnnotationsList(const Value& sets)
{
    if (_bookViewer)
        _bookViewer->setAnnotationsList(sets);
}

void BookViewerMediator::setResourceDrawerList(const Value& rows)
{
    if (_bookViewer)
        _bookViewer->setResourceDrawerList(rows);
}

void BookViewerMediator::setCollections(const Value& items)
{
    if (_bookViewer)
        _bookViewer->setCollections(items);
}

void BookViewerMediator::openSidePanel()
{
    if (_bookViewer)
        _bookViewer->openSidePanel();
}

void BookViewerMediator::setResourcesOpened(bool isOpened)
{
    if (_bookViewer)
        _bookViewer->setResourcesOpened(isOpened);
}

void BookViewerMediator::addToHistory(const Value& entry)
{
    if (_bookViewer)
        _bookViewer->saveHistory(entry);
}

Value BookViewerMediator::getHistory() const
{
    return _bookViewer ? _bookViewer->getHistory() : nullptr;
}

void BookViewerMediator::popHistory()
{
    // The entry that the screen returns is dropped, so a caller who needs it reads getHistory()
    // first.
    if (_bookViewer)
        _bookViewer->popHistory();
}

bool BookViewerMediator::isPageReady() const
{
    // Without a screen no page counts as ready.
    return _bookViewer && _bookViewer->pageViewer->isReady();
}

void BookViewerMediator::finishWriting()
{
    if (_bookViewer)
        _bookViewer->pageViewer->annotationsBoard()->closeTextEditor();
}

Value BookViewerMediator::drawingToolsData() const
{
    return _bookViewer ? _bookViewer->drawingToolsData() : nullptr;
}

void BookViewerMediator::setDrawingToolsData(const Value& document)
{
    if (_bookViewer)
        _bookViewer->setDrawingToolsData(document);
}

} // namespace engine
