/*
 * Shows a tool tip for the component under the mouse, with one tip in the overlay of a stage.
 * follow() looks for the component and makes the tip when it is first needed; pointAt() hides it
 * and starts the delay anew whenever the component changes. appear() fills the tip, lays it out
 * and places it, and a press on the stage hides it.
 */
#include "runtime/components/ToolTip.h"

#include "runtime/components/Component.h"
#include "runtime/views/Stage.h"

#include <algorithm>

namespace runtime {
namespace {

constexpr double PointerHeight = 20;

FrameClock::Milliseconds usualDelay{ 500 };
bool isWanted = true;

// Climbs from the view itself, so the nearest component with a text wins over those around it.
Component* withToolTip(View* view)
{
    for (; view; view = view->parent()) {
        auto* component = dynamic_cast<Component*>(view);
        if (component && !component->toolTip().isEmpty())
            return component;
    }
    return nullptr;
}

ToolTip* toolTipOf(Stage& stage)
{
    for (const auto& view : stage.overlay().children()) {
        if (auto* toolTip = dynamic_cast<ToolTip*>(view.get()))
            return toolTip;
    }
    return nullptr;
}

} // namespace

void ToolTip::setDelay(FrameClock::Milliseconds delay)
{
    usualDelay = delay;
}

void ToolTip::setEnabled(bool enabled)
{
    isWanted = enabled;
}

ToolTip::ToolTip()
    : Plate(theme::Graphite, theme::Corner)
    , _text(make<Label>(QString(), theme::SmallText, theme::OnGraphite))
{
    setLayout(row({ .padding = { 10, 6, 10, 6 } }));
    _text->setMaxLines(0);
    _text->wish({ .maxWidth = 320 });
    wish({ .inLayout = false });
    setPressable(false, false);
    setVisible(false);
}

void ToolTip::joinedStage()
{
    stage()->listen(pointer::Press, this, &ToolTip::disappear, { .priority = 2000, .capture = true });
}

void ToolTip::follow(Stage& stage)
{
    auto* component = withToolTip(stage.hovered());
    auto* toolTip = toolTipOf(stage);
    if (!toolTip && component)
        toolTip = stage.overlay().make<ToolTip>().get();
    if (toolTip)
        toolTip->pointAt(component);
}

void ToolTip::pointAt(Component* component)
{
    // On the same component the delay runs on, so small moves don't put the tip off. The check for
    // null matters, since an empty _component would be equal to it.
    if (component && component == _component.lock().get())
        return _text->setText(component->toolTip());
    leaveComponent();
    if (!component)
        return;
    _component = component->self<Component>();
    component->listen(view::RemovedFromStage, this, &ToolTip::leaveComponent);
    if (isWanted)
        _delay.start(usualDelay);
}

void ToolTip::leaveComponent()
{
    disappear();
    // Emptied before the listener goes, so a second call finds nothing left to do.
    if (const auto component = std::exchange(_component, {}).lock())
        component->unlisten(view::RemovedFromStage, this, &ToolTip::leaveComponent);
}

void ToolTip::appear()
{
    const auto component = _component.lock();
    if (!component || !stage())
        return;
    // Read again, as the text may have changed during the delay.
    _text->setText(component->toolTip());
    bringToFront();
    setVisible(true);
    // The new text must be laid out before width() and height() are used below.
    validateNow();

    // Below the mouse, or above it where the window ends.
    const auto mouse = stage()->pointerPoint();
    const auto x = std::min(mouse.x(), stage()->width() - width() - theme::Step);
    // In a stage 600 high, a tip of 30 with the mouse at 560 would end at 610, so it goes above.
    const bool isRoomBelow = mouse.y() + PointerHeight + height() <= stage()->height();
    const auto y = isRoomBelow ? mouse.y() + PointerHeight : mouse.y() - theme::Step - height();
    // In a stage too small for the tip, its left and top edges stay in sight.
    moveTo(std::round(std::max(0.0, x)), std::round(std::max(0.0, y)));
}

void ToolTip::disappear()
{
    _delay.stop();
    setVisible(false);
}

} // namespace runtime
