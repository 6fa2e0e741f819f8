/*
 * Turns presses, drags and pinches into moves and enlargements of the sheet, and keeps the two
 * modes of the mouse. A press leads to pan or drawRectangle, which follow the pointer through
 * _drag; a pinch has its own three handlers. Moving runs from take to letGo, with the marks hidden
 * in between. Changes of zoom end in adjusted, which asks for a new layout and tells listeners.
 */
#include "engine/viewer/page/PageZoom.h"

#include "runtime/system/PlatformInfo.h"
#include "runtime/views/DragDrop.h"
#include "runtime/views/Stage.h"

#include <cmath>

using namespace runtime;

namespace engine {
namespace {

constexpr double FingerSlip = 50; // further than this, a finger on a mark wants to move the page
constexpr double TapSlip = 6;

// Each axis counts for itself: 40 across and 40 down is not further than 50.
bool isFurther(QPointF distance, double slip)
{
    return std::abs(distance.x()) > slip || std::abs(distance.y()) > slip;
}

} // namespace

PageZoom::PageZoom()
    : _rectangle(make<Plate>(theme::rgb(0x333333, 77), Corners(), Border{ theme::rgb(0xCCCCCC, 204), 2 }))
    , _takesFingers(PlatformInfo::current().takesFingers())
{
    setClipped(true);
    _rectangle->setVisible(false);
    listen(pointer::Press, this, &PageZoom::onPress, { .capture = true }); // before the mark beneath it
    listen(pointer::Press, this, &PageZoom::onPress); // beside the page
    listen(drag::Start, this, &PageZoom::onDragStart, { .capture = true });
    if (!_takesFingers)
        return;
    listen(gesture::PinchBegin, this, &PageZoom::onPinchBegin);
    listen(gesture::Pinch, this, &PageZoom::onPinch);
    listen(gesture::PinchEnd, this, &PageZoom::onPinchEnd);
}

// ---- Zoom and modes

void PageZoom::setZoomMultipier(double zoom)
{
    const auto before = zoomMultipier();
    // NaN would pass through the clamp in setZoom unchanged, so it is stopped here.
    if (std::isfinite(zoom) && _sheet->setZoom(zoom))
        adjusted(before);
}

// Needs the zoom from before the change, since the sheet already has the new one. The layout is
// asked for even at the same zoom: after a mere move it brings the page back over the window.
void PageZoom::adjusted(double zoomBefore)
{
    invalidateProperties();
    invalidateLayout();
    if (zoomMultipier() != zoomBefore)
        dispatch(ZoomChange);
}

void PageZoom::commitProperties()
{
    const bool isEnabled = zoomMultipier() > 1;
    if (std::exchange(_dragEnabled, isEnabled) == isEnabled)
        return;
    // The mode ends before listeners hear that dragging is no longer possible.
    if (!isEnabled)
        setDragActive(false);
    dispatch(DragEnabledChange);
}

void PageZoom::setDragActive(bool isActive)
{
    // At zoom 1 a request to switch on counts as off, so it doesn't end the rectangle mode either.
    isActive = isActive && zoomMultipier() > 1;
    if (std::exchange(_dragActive, isActive) == isActive)
        return;
    dispatch(DragActiveChange);
    if (isActive)
        setSelectiveZoomActive(false);
}

void PageZoom::setSelectiveZoomActive(bool isActive)
{
    if (isActive == _selectiveZoomActive)
        return;
    if (isActive)
        setDragActive(false);
    _selectiveZoomActive = isActive;
    dispatch(SelectiveZoomActiveChange);
}

void PageZoom::layOut(QSizeF size)
{
    _sheet->layIn(size);
}

// ---- One finger, or the mouse

bool PageZoom::canPan() const
{
    // A finger needs no mode, a mouse has to be in drag mode.
    return zoomMultipier() > 1 && !_isSuspended && (_takesFingers || _dragActive);
}

void PageZoom::onPress(PointerEvent& event)
{
    const auto* pressed = event.targetAs<View>();
    if (_drag.isActive() || _isPinching || !isReady() || !pressed || !isPage(*pressed))
        return;
    // Comes before canPan, as a rectangle can be drawn at zoom 1, too.
    if (_selectiveZoomActive)
        drawRectangle(event.stagePoint());
    else if (canPan())
        pan(event.stagePoint());
}

// A finger that wants the page drags no mark off it.
void PageZoom::onDragStart(Event& event)
{
    if (_drag.isActive())
        event.stopPropagation();
}

void PageZoom::pan(QPointF start)
{
    auto last = std::make_shared<QPointF>(start);
    const auto follow = [=, this](PointerEvent& event) {
        const auto point = event.stagePoint();
        if (!_sheet->isTaken()) {
            // Until then last stays unused. A finger that is 51 away takes the page without moving
            // it, and at 60 the page moves by 9, so it doesn't jump.
            if (!isFurther(point - start, FingerSlip))
                return;
            take();
        } else {
            _sheet->moveBy(fromStage(point) - fromStage(*last));
        }
        *last = point;
    };
    _drag.begin(follow, [this](PointerEvent&) {
        if (_sheet->isTaken())
            letGo();
    });
    // A mouse in drag mode has said what it wants and needn't slip first.
    if (!_takesFingers)
        take();
}

void PageZoom::take()
{
    _drag.takeOver();
    _sheet->take();
    showMarks(false);
}

void PageZoom::letGo()
{
    const auto before = zoomMultipier();
    _sheet->letGo();
    showMarks(true);
    adjusted(before);
}

void PageZoom::dropFingers()
{
    _drag.end();
    // A PinchEnd that still arrives then lets nothing go on the new page.
    _isPinching = false;
    _rectangle->setVisible(false);
    showMarks(true);
}

void PageZoom::drawRectangle(QPointF start)
{
    const auto page = _sheet->stageBox() & stageBox();
    if (!page.contains(start))
        return;
    auto rectangle = std::make_shared<QRectF>();
    const auto follow = [=, this](PointerEvent& event) {
        const auto point = event.stagePoint();
        // Points off the page are passed over, so the rectangle keeps the last corner that lay on
        // it. Once begun, it may also become smaller than TapSlip.
        if (!page.contains(point) || (rectangle->isNull() && !isFurther(point - start, TapSlip)))
            return;
        _drag.takeOver();
        *rectangle = QRectF(start, point).normalized();
        // The rectangle is kept in stage units for enlarge; only the plate needs it in the units
        // of this view.
        const auto area = stageTransform().inverted().mapRect(*rectangle);
        _rectangle->setVisible(true);
        _rectangle->moveTo(area.topLeft());
        _rectangle->resizeTo(area.size());
    };
    _drag.begin(follow, [=, this](PointerEvent&) {
        _rectangle->setVisible(false);
        if (!rectangle->isNull()) // else it was a tap
            enlarge(*rectangle);
    });
}

void PageZoom::enlarge(const QRectF& rectangle)
{
    const auto before = zoomMultipier();
    // From the stage into the units of the content, which is how showArea wants it.
    _sheet->showArea(_sheet->content().stageTransform().inverted().mapRect(rectangle));
    adjusted(before);
}

// ---- Two fingers

void PageZoom::onPinchBegin(PinchEvent& event)
{
    const auto* pinched = event.targetAs<View>();
    _isPinching = isReady() && pinched && !isDrawnOn(*pinched);
    if (_isPinching)
        take();
}

void PageZoom::onPinch(PinchEvent& event)
{
    if (!_isPinching)
        return;
    // Enlarges around the point where the middle of the fingers was, then moves that point to
    // where it is now. From 200 to 210, the page grows around 200 and moves by 10, so what lies
    // beneath the fingers stays there.
    _sheet->enlarge(fromStage(event.stageCenter - event.moved), event.factor);
    _sheet->moveBy(fromStage(event.stageCenter) - fromStage(event.stageCenter - event.moved));
}

void PageZoom::onPinchEnd()
{
    // A pinch that was refused at its beginning has taken nothing and lets nothing go.
    if (std::exchange(_isPinching, false))
        letGo();
}

} // namespace engine
