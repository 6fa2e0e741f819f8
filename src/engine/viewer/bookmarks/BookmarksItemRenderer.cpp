/*
 * Shows one bookmarked page as a line of text that is underlined under the pointer, with a button
 * that asks for the bookmark's removal. The row doesn't remove itself; it only sends the event
 * with its page.
 */
#include "engine/viewer/bookmarks/BookmarksItemRenderer.h"

#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookNavigationEvent.h"

using namespace runtime;

namespace engine {

BookmarksItemRenderer::BookmarksItemRenderer()
{
    setHighlighted(false);
    setLayout(row({ .padding = { 16, 2, 4, 2 }, .across = Align::Center }));
    _label->setName("lbl");
    _label->setMaxLines(1);
    _label->wish({ .percentWidth = 100 });
    _deleteButton->setName("deleteButton");
    _deleteButton->setSkinName("DeleteBookmarkButton");
    _deleteButton->listen(pointer::Press, this, &BookmarksItemRenderer::remove);
    listen(pointer::RollOver, this, [this] { write(true); });
    listen(pointer::RollOut, this, [this] { write(false); });
}

void BookmarksItemRenderer::setItem(const Value& page)
{
    _page = page;
    // A new page starts without the underline that the last one may have left.
    write(false);
}

void BookmarksItemRenderer::write(bool isUnderlined)
{
    const auto title = _page["title"].toText();
    // A title of "12" gives "Page 12", an empty one "Page sans numéro".
    const auto text = "Page " + (title.isEmpty() ? "sans numéro" : title);
    _label->setText({ { { { { text, { .isUnderlined = isUnderlined } } } } } });
}

// At the press already, which the list then doesn't hear: the page stays closed.
void BookmarksItemRenderer::remove(Event& press)
{
    press.stopPropagation();
    dispatch(BookNavigationEvent(BookApplicationEvent::REMOVE_FAVORITE, _page, true));
}

} // namespace engine
