#include "engine/board/ResizerTool.h"

#include "engine/board/AnnotationsBoardSkin.h"

using namespace runtime;

namespace engine {

const ResizerTool::Side ResizerTool::sides[8] = {
    { &ResizerTool::topLeftHandle, 0, 0 },
    { &ResizerTool::topHandle, 0.5, 0 },
    { &ResizerTool::topRightHandle, 1, 0 },
    { &ResizerTool::leftHandle, 0, 0.5 },
    { &ResizerTool::rightHandle, 1, 0.5 },
    { &ResizerTool::bottomLeftHandle, 0, 1 },
    { &ResizerTool::bottomHandle, 0.5, 1 },
    { &ResizerTool::bottomRightHandle, 1, 1 },
};

ResizerTool::ResizerTool()
{
    addBoardSkins();
}

void ResizerTool::partAdded(const PartSlot& part)
{
    for (const auto& side : sides) {
        if (part == this->*side.handle)
            (this->*side.handle)->listen(pointer::Press, this, [this, side] { drag(side); });
    }
}

void ResizerTool::setHandlesRect(const QRectF& rectangle)
{
    _rectangle = rectangle;
    // Between corners that are close together there is no room for a finger, and what is framed takes taps.
    const bool hasRoom
        = std::min(std::abs(rectangle.width()), std::abs(rectangle.height())) > 2 * theme::Touch;
    for (const auto& [handle, x, y] : sides) {
        (this->*handle)->setVisible(hasRoom || (x != 0.5 && y != 0.5));
        (this->*handle)
            ->moveTo(rectangle.x() + x * rectangle.width(), rectangle.y() + y * rectangle.height());
    }
    const auto frame = rectangle.normalized();
    border->moveTo(frame.topLeft());
    border->resizeTo(frame.size());
}

bool ResizerTool::isNear(QPointF stagePoint) const
{
    constexpr auto reach = theme::Touch / 2;
    return _rectangle.normalized().adjusted(-reach, -reach, reach, reach).contains(fromStage(stagePoint));
}

void ResizerTool::drag(const Side& side)
{
    _drag.begin(
        [this, side](PointerEvent& move) {
            const auto point = move.pointIn(*this);
            auto corner = _rectangle.topLeft(), far = _rectangle.bottomRight();
            if (side.x != 0.5)
                (side.x == 0 ? corner : far).setX(point.x());
            if (side.y != 0.5)
                (side.y == 0 ? corner : far).setY(point.y());
            setHandlesRect({ corner, far });
            dispatch(ResizerToolEvent(ResizerToolEvent::RESIZE_UPDATE, _rectangle));
        },
        [this](PointerEvent&) { dispatch(ResizerToolEvent(ResizerToolEvent::RESIZE_END, _rectangle)); });
}

} // namespace engine
