#include "engine/viewer/BookViewerView.h"

#include "engine/events/BookApplicationEvent.h"

using namespace runtime;

namespace engine {

void BookViewerView::partAdded(const PartSlot& part)
{
    if (part == pageViewer)
        pageViewer->listen(view::CreationComplete, this, [this](Event&) { dispatch(notice::PageViewerReady); });
}

void BookViewerView::setConfigData(const Value& config)
{
    pageViewer->setConfigData(config);
}

void BookViewerView::setPageData(const Value& record)
{
    pageViewer->setPageData(record);
}

void BookViewerView::setPageButtonData(const Value& rows)
{
    pageViewer->setPageButtonData(rows);
}

void BookViewerView::setIsFavorite(bool) { }
void BookViewerView::setBookmarks(const Value&) { }
void BookViewerView::setAnnotationsList(const Value&) { }
void BookViewerView::setBookIndexData(const Value&) { }
void BookViewerView::setResourcesTypes(const Value&) { }
void BookViewerView::setResourceDrawerList(const Value&) { }
void BookViewerView::setCollections(const Value&) { }
void BookViewerView::setResourceRecord(const Value&) { }
void BookViewerView::openSidePanel() { }
void BookViewerView::setResourcesOpened(bool) { }

Value BookViewerView::drawingToolsData() const
{
    return pageViewer ? pageViewer->annotationsData() : nullptr;
}

void BookViewerView::setDrawingToolsData(const Value& document)
{
    pageViewer->setAnnotationsData(document);
}

void BookViewerView::saveHistory(const Value& entry)
{
    if (_history.isNull())
        _history = Value::list();
    _history.append(entry);
}

void BookViewerView::popHistory()
{
    if (_history.size() > 0)
        _history.removeAt(_history.size() - 1);
}

void BookViewerView::dispose()
{
    if (pageViewer)
        pageViewer->dispose();
}

} // namespace engine
