#pragma once

#include "runtime/components/Button.h"
#include "runtime/components/Component.h"
#include "runtime/components/Plate.h"
#include "runtime/components/PointerDrag.h"

namespace engine {

class ResizerToolEvent : public runtime::Event {
public:
    static inline const runtime::EventType RESIZE_UPDATE = "resizeUpdate"; // at each move of a handle
    static inline const runtime::EventType RESIZE_END = "resizeEnd";

    ResizerToolEvent(runtime::EventType type, const QRectF& rectangle)
        : Event(type)
        , rectangle(rectangle)
    {
    }
    std::unique_ptr<Event> clone() const override { return std::make_unique<ResizerToolEvent>(*this); }

    QRectF rectangle;
};

// Stands on a point of the frame, and answers a finger around it.
class ResizeHandle : public runtime::Button {
public:
    bool hits(QPointF point) const override;
};

// A frame with eight handles, which knows nothing of what it frames. A side that is dragged beyond the
// opposite one gives a negative width or height, unless there is a least size.
class ResizerTool : public runtime::Component {
public:
    using Handle = runtime::SkinPart<runtime::Button>;

    runtime::SkinPart<runtime::Plate> border{ *this, "border", runtime::Need::Required };
    Handle topLeftHandle{ *this, "topLeftHandle", runtime::Need::Required };
    Handle topHandle{ *this, "topHandle", runtime::Need::Required };
    Handle topRightHandle{ *this, "topRightHandle", runtime::Need::Required };
    Handle leftHandle{ *this, "leftHandle", runtime::Need::Required };
    Handle rightHandle{ *this, "rightHandle", runtime::Need::Required };
    Handle bottomLeftHandle{ *this, "bottomLeftHandle", runtime::Need::Required };
    Handle bottomHandle{ *this, "bottomHandle", runtime::Need::Required };
    Handle bottomRightHandle{ *this, "bottomRightHandle", runtime::Need::Required };

    ResizerTool();
    QStringList styleClasses() const override { return { "ResizerTool" }; }

    // A side that is dragged stays so far from the opposite one.
    static constexpr QSizeF AnySize{ -1e9, -1e9 };
    void setLeastSize(QSizeF size) { _least = size; }

    const QRectF& handlesRect() const { return _rectangle; }
    void setHandlesRect(const QRectF& rectangle);
    bool isHeld() const { return _drag.isActive(); }
    bool isNear(QPointF stagePoint) const; // on the frame, in it or on a handle
    // The nearest one; none: a press there is for what is framed.
    const runtime::Button* handleAt(QPointF point) const;
    void drop() { _drag.end(); } // a handle that a finger still holds

protected:
    void partAdded(const runtime::PartSlot& part) override;

private:
    struct Side {
        Handle ResizerTool::*handle;
        double x, y; // where it stands: 0 left or top, 1 right or bottom
    };
    static const Side sides[8];

    bool hasRoom() const;
    void drag(const Side& side);

    QRectF _rectangle;
    QSizeF _least = AnySize;
    runtime::PointerDrag _drag{ *this };
};

} // namespace engine
