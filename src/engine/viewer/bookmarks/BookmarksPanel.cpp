/*
 * Shows the bookmarks and turns taps into book events. setData only stores the pages and marks
 * them as new; commitProperties hands them to the list later, so several changes before one commit
 * fill it once. The panel removes and opens nothing itself: openChosen and removeAll dispatch an
 * event with the chosen page or with all pages.
 */
#include "engine/viewer/bookmarks/BookmarksPanel.h"

#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/bookmarks/BookmarksItemRenderer.h"
#include "engine/viewer/bookmarks/BookmarksSkins.h"

using namespace runtime;

namespace engine {

BookmarksPanel::BookmarksPanel()
{
    addBookmarksSkins();
    listen(pointer::Press, this, [](Event& press) { press.stopPropagation(); });
}

void BookmarksPanel::setData(const Value& pages)
{
    if (pages == _data)
        return;
    _data = pages;
    _isDataNew = true;
    invalidateProperties();
    invalidateSkinState();
}

void BookmarksPanel::partAdded(const PartSlot& part)
{
    if (part == list)
        list->listen(pointer::Click, this, &BookmarksPanel::openChosen);
    else if (part == deleteAll)
        deleteAll->listen(pointer::Click, this, &BookmarksPanel::removeAll);
}

void BookmarksPanel::commitProperties()
{
    Component::commitProperties();
    if (std::exchange(_isDataNew, false))
        list->setItems<BookmarksItemRenderer>(_data.items());
    deleteAll->setVisible(_data.size() > 0);
}

void BookmarksPanel::openChosen()
{
    // The click is heard on the list as a whole, so it can come while no row is selected; a
    // negative index must not reach _data.at.
    const auto chosen = list->selectedIndex();
    if (chosen < 0)
        return;
    list->setSelectedIndex(-1); // the same one may be chosen again
    dispatch(BookNavigationEvent(BookNavigationEvent::PLAY_RESOURCE_REQUEST, _data.at(chosen), true));
}

void BookmarksPanel::removeAll()
{
    dispatch(BookNavigationEvent(BookApplicationEvent::REMOVE_FAVORITE, _data, true));
}

} // namespace engine
