/*
 * Keeps the title and the pages left by links, and hands them to the parts when properties are
 * committed. The history also decides the skin state, and so whether there is a button back.
 */
#include "engine/viewer/bars/TopBarView.h"

#include "engine/events/BookApplicationEvent.h"
#include "engine/viewer/bars/BarSkins.h"

using namespace runtime;

namespace engine {

TopBarView::TopBarView()
{
    addBarSkins();
}

void TopBarView::setTitle(const QString& title)
{
    _title = title;
    invalidateProperties();
}

void TopBarView::setHistory(const Value& pages)
{
    _history = pages;
    // The last page is the one named. An empty list keeps the old tip, as the state then has no
    // button to show it.
    if (pages.size() > 0)
        _historyToolTip = "Torna a pagina " + pages.at(pages.size() - 1)["title"].toText();
    invalidateProperties();
    invalidateSkinState();
}

void TopBarView::partAdded(const PartSlot& part)
{
    if (part == backToLibrary)
        backToLibrary->listen(pointer::Click, this, [this] { dispatchBubbling(notice::CloseReaderClick); });
    if (part == backTopBar)
        backTopBar->listen(pointer::Click, this, [this] { dispatch(BackHistoryClick); });
    // A part that is added later still gets its text with the next commit.
    invalidateProperties();
}

void TopBarView::commitProperties()
{
    Component::commitProperties();
    if (titleLabel)
        titleLabel->setText(_title);
    if (backTopBar)
        backTopBar->setToolTip(_historyToolTip);
}

QString TopBarView::skinState() const
{
    return _history.size() > 0 ? "showHistoryButton" : "normal";
}

} // namespace engine
