#pragma once

#include "engine/board/AnnotationsBoard.h"

#include <QPointF>

namespace engine {

// The page, the spread or the half of one that is read, fitted into this view and zoomed from 1 to 5, with
// the marks of its resources and the user's drawings.
class PageViewer : public runtime::View {
public:
    PageViewer();

    // Another record shows its page at zoom 1; PAGE_LOADED tells when it can be seen. The same one again does
    // nothing.
    const runtime::Value& pageData() const { return _pageData; }
    void setPageData(const runtime::Value& record);
    void setPageButtonData(const runtime::Value& rows); // the marks; null: none
    void setConfigData(const runtime::Value& config);

    // The user's drawings as an XML element; given as that, as text or as null.
    runtime::Value annotationsData() const;
    void setAnnotationsData(const runtime::Value& document);
    const std::shared_ptr<AnnotationsBoard>& annotationsBoard() const { return _annotationsBoard; }

    double zoomMultipier() const { return _zoomMultipier; }
    void setZoomMultipier(double zoom); // kept from 1 to 5
    void resetZoom();
    bool dragActive() const { return _dragActive; }
    void setDragActive(bool isActive); // fingers move the page; never at zoom 1
    bool selectiveZoomActive() const { return _selectiveZoomActive; }
    void setSelectiveZoomActive(bool isActive); // a rectangle says what to enlarge
    void toggleDrag(bool isSuspended); // while something else draws on the page

    // A point of the stage in percent of the page; across a spread of two pages x runs to 200.
    QPointF convertStageCoordsToPercent(double x, double y) const;

    void dispose();

private:
    std::shared_ptr<AnnotationsBoard> _annotationsBoard = make<AnnotationsBoard>();
    runtime::Value _pageData;
    double _zoomMultipier = 1;
    bool _dragActive = false;
    bool _selectiveZoomActive = false;
};

} // namespace engine
