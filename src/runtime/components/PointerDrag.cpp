#include "runtime/components/PointerDrag.h"

#include "runtime/views/Stage.h"

namespace runtime {

PointerDrag::PointerDrag(Stage& stage, const Handler& moved, Handler ended)
    : _stage(stage)
    , _ended(std::move(ended))
{
    listenFor(pointer::Move, moved);
    listenFor(pointer::Lift, _ended);
}

void PointerDrag::listenFor(EventType type, const Handler& handler)
{
    if (!handler)
        return;
    _stage.listen(type, this, [handler](Event& event) {
        const auto run = handler; // it may drop this drag
        run(static_cast<PointerEvent&>(event));
    });
}

void PointerDrag::takeOver()
{
    if (std::exchange(_hasTakenOver, true))
        return;
    _stage.unlistenAll(pointer::Lift, this);
    _stage.takeOverPress();
    listenFor(pointer::Lift, _ended);
}

} // namespace runtime
