#pragma once

#include "engine/viewer/page/PageSheet.h"
#include "runtime/components/Plate.h"
#include "runtime/components/PointerDrag.h"

namespace engine {

// A window onto a page that can be enlarged and moved: by steps, by two fingers, by one that drags it, or by
// a rectangle around what to enlarge.
class PageZoom : public runtime::View {
public:
    static inline const runtime::EventType ZoomChange = "zoomMultipierChange";
    static inline const runtime::EventType DragActiveChange = "dragActiveChange";
    static inline const runtime::EventType DragEnabledChange = "dragEnabledChange";
    static inline const runtime::EventType SelectiveZoomActiveChange = "selectiveZoomActiveChange";

    PageZoom();

    double zoomMultipier() const { return _sheet->zoom(); }
    void setZoomMultipier(double zoom); // kept from 1 to 5
    void resetZoom() { setZoomMultipier(1); }

    // What a mouse does with the page. Choosing one of them leaves the other.
    bool dragActive() const { return _dragActive; }
    void setDragActive(bool isActive); // moves it; never at zoom 1
    bool dragEnabled() const { return _dragEnabled; } // above zoom 1
    bool selectiveZoomActive() const { return _selectiveZoomActive; }
    void setSelectiveZoomActive(bool isActive); // draws the rectangle
    // No finger moves it while something else draws on the page.
    void toggleDrag(bool isSuspended) { _isSuspended = isSuspended; }

    bool hits(QPointF point) const override { return true; } // also beside the page

protected:
    PageSheet& sheet() const { return *_sheet; }
    virtual bool isReady() const = 0; // there is a page to zoom
    virtual bool isPage(const runtime::View& pressed) const = 0; // and nothing on it that wants the finger
    virtual bool isDrawnOn(const runtime::View& pinched) const = 0; // two fingers there zoom nothing
    virtual void showMarks(bool areShown) = 0; // not while the page moves
    void dropFingers(); // what they do ends here: another page comes

    void commitProperties() override;
    QSizeF measure() override { return { 0, 0 }; }
    void layOut(QSizeF size) override;

private:
    bool canPan() const;
    void onPress(runtime::PointerEvent& event);
    void onDragStart(runtime::Event& event);
    void pan(QPointF start);
    void take();
    void letGo();
    void drawRectangle(QPointF start);
    void enlarge(const QRectF& rectangle); // of the stage

    void onPinchBegin(runtime::PinchEvent& event);
    void onPinch(runtime::PinchEvent& event);
    void onPinchEnd();
    void adjusted(double zoomBefore);

    std::shared_ptr<PageSheet> _sheet = make<PageSheet>();
    std::shared_ptr<runtime::Plate> _rectangle;
    runtime::PointerDrag _drag{ *this }; // of the page, or of the rectangle
    bool _takesFingers;
    bool _isPinching = false;
    bool _dragActive = false;
    bool _dragEnabled = false;
    bool _selectiveZoomActive = false;
    bool _isSuspended = false;
};

} // namespace engine
