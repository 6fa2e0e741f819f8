#include "engine/viewer/page/PageViewer.h"

#include "engine/events/BookApplicationEvent.h"
#include "engine/events/BookNavigationEvent.h"
#include "engine/requests/StoredDocument.h"

using namespace runtime;

namespace engine {

PageViewer::PageViewer() = default;

void PageViewer::setPageData(const Value& record)
{
    if (record == _pageData)
        return;
    _pageData = record;
    resetZoom();
    callLater([this] {
        dispatchBubbling(BookNavigationEvent::PAGE_LOADED);
        dispatchBubbling(notice::HideLoadingProgress);
    });
}

void PageViewer::setPageButtonData(const Value&)
{
}

void PageViewer::setConfigData(const Value&)
{
}

Value PageViewer::annotationsData() const
{
    return _annotationsBoard->annotationsData().toXML();
}

void PageViewer::setAnnotationsData(const Value& document)
{
    _annotationsBoard->setAnnotationsData(document::xml(document));
}

void PageViewer::setZoomMultipier(double zoom)
{
    _zoomMultipier = std::clamp(zoom, 1.0, 5.0);
}

void PageViewer::resetZoom()
{
    setZoomMultipier(1);
}

void PageViewer::setDragActive(bool isActive)
{
    _dragActive = isActive && _zoomMultipier > 1;
}

void PageViewer::setSelectiveZoomActive(bool isActive)
{
    _selectiveZoomActive = isActive;
}

void PageViewer::toggleDrag(bool)
{
}

QPointF PageViewer::convertStageCoordsToPercent(double x, double y) const
{
    const auto point = fromStage({ x, y });
    return { 100 * point.x() / width(), 100 * point.y() / height() };
}

void PageViewer::dispose()
{
    _pageData = {};
}

} // namespace engine
