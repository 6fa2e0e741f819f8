/*
 * Turns clicks on the zoom buttons into zoom events and keeps its two modes from being on
 * together. A mode's button is set off before any event is sent, and the off events go out even if
 * that mode wasn't on, so listeners must bear a repeated off.
 */
#include "engine/viewer/bars/ZoomToolsView.h"

#include "engine/events/BookZoomEvent.h"

using namespace runtime;

namespace engine {
namespace {

// The parts are optional, and a skin may leave a mode out.
void setOff(SkinPart<ToggleButton>& mode)
{
    if (mode)
        mode->setSelected(false);
}

} // namespace

void ZoomToolsView::partAdded(const PartSlot& part)
{
    const auto ask = [this](EventType type) {
        // The type is captured by copy, since the handler outlives this call.
        return [this, type] {
            dispatch(BookZoomEvent(type, nullptr, true));
        };
    };
    if (part == incZoomBtn)
        incZoomBtn->listen(pointer::Click, this, ask(BookZoomEvent::ZOOM_INC));
    if (part == decZoomBtn)
        decZoomBtn->listen(pointer::Click, this, ask(BookZoomEvent::ZOOM_DEC));
    if (part == resetZoomBtn)
        resetZoomBtn->listen(pointer::Click, this, &ZoomToolsView::onReset);
    if (part == dragZoomBtn)
        dragZoomBtn->listen(pointer::Click, this, &ZoomToolsView::onDragZoom);
    if (part == selectiveZoomBtn)
        selectiveZoomBtn->listen(pointer::Click, this, &ZoomToolsView::onSelectiveZoom);
}

// The mode that goes off is always told of before the one that may go on.
void ZoomToolsView::onDragZoom()
{
    setOff(selectiveZoomBtn);
    dispatch(BookZoomEvent::toggle(BookZoomEvent::TOGGLE_SELECTIVE_ZOOM, false));
    // Read after the click has changed the button: a second click on it sends false, and both
    // modes are off.
    dispatch(BookZoomEvent::toggle(BookZoomEvent::TOGGLE_DRAG_ZOOM, dragZoomBtn->isSelected()));
}

void ZoomToolsView::onSelectiveZoom()
{
    setOff(dragZoomBtn);
    dispatch(BookZoomEvent::toggle(BookZoomEvent::TOGGLE_DRAG_ZOOM, false));
    dispatch(BookZoomEvent::toggle(BookZoomEvent::TOGGLE_SELECTIVE_ZOOM, selectiveZoomBtn->isSelected()));
}

void ZoomToolsView::onReset()
{
    // The modes end before the reset is asked for.
    disableTools();
    dispatch(BookZoomEvent(BookZoomEvent::CLICK_RESET_ZOOM, nullptr, true));
}

void ZoomToolsView::disableTools()
{
    setOff(dragZoomBtn);
    setOff(selectiveZoomBtn);
    dispatch(BookZoomEvent::toggle(BookZoomEvent::TOGGLE_SELECTIVE_ZOOM, false));
    dispatch(BookZoomEvent::toggle(BookZoomEvent::TOGGLE_DRAG_ZOOM, false));
}

} // namespace engine
