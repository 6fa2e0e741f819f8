/*
 * Looks up dragged values when asked and keeps the answer to a drag start where copies of the
 * event share it, so an answer to a copy reaches the original.
 */
#include "runtime/views/DragDrop.h"

namespace runtime {

Value DragData::value(const QString& format) const
{
    const auto found = _values.find(format);
    return found == _values.end() ? Value() : found->second();
}

DragStartEvent::DragStartEvent(QPointF pressPoint, QPointF stagePoint)
    : PointerEvent(drag::Start, stagePoint)
    , _pressPoint(pressPoint)
    , _answer(std::make_shared<Answer>())
{
}

void DragStartEvent::begin(DragData data, std::shared_ptr<View> picture, QPointF grabPoint)
{
    *_answer = { true, std::move(data), std::move(picture), grabPoint };
    // The first answer stands; views further up aren't asked.
    stopPropagation();
}

} // namespace runtime
