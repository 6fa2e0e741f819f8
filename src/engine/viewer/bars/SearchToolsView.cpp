#include "engine/viewer/bars/SearchToolsView.h"

#include "engine/events/BookNavigationEvent.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {

void SearchToolsView::partAdded(const PartSlot& part)
{
    const auto sendOnClick = [this](Button& button, EventType type) {
        button.listen(
            pointer::Click, this, [this, type] { dispatch(BookNavigationEvent(type, nullptr, true)); });
    };
    if (part == prevPageBtn)
        sendOnClick(*prevPageBtn, BookNavigationEvent::PREV_PAGE_REQUEST);
    if (part == nextPageBtn)
        sendOnClick(*nextPageBtn, BookNavigationEvent::NEXT_PAGE_REQUEST);
    if (part != searchInputText)
        return;
    showPageLabel();
    searchInputText->listen(text::Enter, this, &SearchToolsView::search);
    searchInputText->listen(focus::Out, this, &SearchToolsView::showPageLabel); // there may be no such page
    // The first tap offers the old page to be typed over, the next ones place the caret.
    searchInputText->listen(focus::In, this, [this] { _isFresh = true; });
    searchInputText->listen(pointer::Click, this, [this] {
        if (std::exchange(_isFresh, false))
            searchInputText->selectAll();
    });
}

void SearchToolsView::setPageLabel(const QString& label)
{
    _pageLabel = label;
    if (searchInputText)
        showPageLabel();
}

void SearchToolsView::search()
{
    const auto label = searchInputText->text();
    if (label.isEmpty())
        return;
    dispatch(BookNavigationEvent(
        BookNavigationEvent::SEARCH_PAGE_REQUEST, Value::object({ { "page", label } }), true));
    if (stage())
        stage()->setFocus(nullptr); // closes a keyboard on the screen
}

} // namespace engine
