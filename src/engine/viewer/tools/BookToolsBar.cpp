/*
 * Turns clicks on the tool buttons into navigation events and runs the capture of a rectangle.
 * Four buttons merely dispatch a request. The capture toggle arms or clears the layer, whose Drawn
 * event comes back to onDrawn(), where the rectangle is either announced for saving or dropped.
 */
#include "engine/viewer/tools/BookToolsBar.h"

#include "engine/events/BookNavigationEvent.h"
#include "engine/viewer/tools/BookToolsBarSkin.h"
#include "runtime/views/Stage.h"

using namespace runtime;

namespace engine {

using Navigation = BookNavigationEvent;

constexpr double LeastCapture = 20; // anything smaller was a slip of the finger

BookToolsBar::BookToolsBar()
{
    addBookToolsSkins();
    _capture->fillParent();
    _capture->listen(CaptureLayer::Drawn, this, &BookToolsBar::onDrawn);
}

void BookToolsBar::partAdded(const PartSlot& part)
{
    // Each call compares the arriving part with one button, so only the matching request gets a
    // listener. The click handler copies request and info because it outlives this call.
    const auto asks = [this, &part](auto& button, EventType request, const Value& info = nullptr) {
        if (part == button)
            button->listen(pointer::Click, this, [=, this] { dispatch(Navigation(request, info, true)); });
    };
    asks(glossaryButton, Navigation::OPEN_GLOSSARY, Value::object({ { "right", 0 }, { "bottom", 80 } }));
    asks(calculatorButton, Navigation::TOGGLE_CALCULATOR);
    asks(mapsButton, Navigation::OPEN_MAPS_PLAYER_REQUEST);
    asks(lessonButton, Navigation::OPEN_LESSONS_PLAYER_REQUEST);
    if (part == captureBtn)
        captureBtn->listen(pointer::Click, this, &BookToolsBar::toggleCapture);
}

void BookToolsBar::joinedStage()
{
    Component::joinedStage();
    // The skin state follows from the stage's proportions, so a resize can change it.
    stage()->listen(view::Resize, this, &BookToolsBar::invalidateSkinState);
}

QString BookToolsBar::skinState() const
{
    // No stage counts as portrait, and so does a square one: 800 by 800 is not wider than high.
    return stage() && stage()->width() > stage()->height() ? "landscape" : "portrait";
}

// ---- Capture

void BookToolsBar::toggleCapture()
{
    tellCapture();
    if (captureBtn->isSelected())
        activateCapture();
    else
        disposeCapture();
}

void BookToolsBar::tellCapture()
{
    dispatch(Navigation::toggle(Navigation::TOGGLE_CAPTURE, captureBtn && captureBtn->isSelected()));
}

void BookToolsBar::activateCapture()
{
    if (parent())
        parent()->add(_capture); // above all that lies there by now
    _capture->arm();
}

void BookToolsBar::disposeCapture()
{
    _capture->clear();
    // Has to come before tellCapture(), which reads the button's state and would otherwise still
    // report the capture as on.
    if (captureBtn)
        captureBtn->setSelected(false);
    tellCapture();
}

void BookToolsBar::onDrawn()
{
    // Both sides must exceed the limit: 200 by 15 is dropped, and so is exactly 20 by 20.
    if (getCaptureWidthOnStage() > LeastCapture && getCaptureHeightOnStage() > LeastCapture)
        dispatch(Navigation(Navigation::SAVE_CAPTURE));
    else
        disposeCapture();
}

} // namespace engine
