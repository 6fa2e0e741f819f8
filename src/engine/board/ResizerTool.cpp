/*
 * Keeps a frame and its eight handles in step with one rectangle and changes that rectangle as a
 * handle is dragged. A press on a handle starts a drag for its side; each move computes new
 * corners, places everything through setHandlesRect() and sends RESIZE_UPDATE, and the end sends
 * RESIZE_END. The rectangle may be turned over, so code that needs a real frame normalizes it
 * first.
 */
#include "engine/board/ResizerTool.h"

#include "engine/board/AnnotationsBoardSkin.h"

using namespace runtime;

namespace engine {

// The fractions serve twice: they place a handle, and in drag() a 0 or 1 names the edge that
// moves. With 0.5 neither edge of that axis moves.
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

// The reaches of neighbouring handles can overlap; only the one that handleAt() picks answers.
bool ResizeHandle::hits(QPointF point) const
{
    const auto* tool = ancestor<ResizerTool>();
    return Button::hits(point) && tool && tool->handleAt(tool->fromStage(toStage(point))) == this;
}

ResizerTool::ResizerTool()
{
    addBoardSkins();
}

void ResizerTool::partAdded(const PartSlot& part)
{
    // Parts arrive one at a time, so the table is searched for the handle that this slot belongs
    // to.
    for (const auto& side : sides) {
        if (part == this->*side.handle)
            (this->*side.handle)->listen(pointer::Press, this, [this, side] { drag(side); });
    }
}

void ResizerTool::setHandlesRect(const QRectF& rectangle)
{
    // Stored first, because hasRoom() reads it. Handles follow the rectangle as it is, the border
    // its normalized form: with x 100 and width -40 the left handle stands at 100, the right one
    // at 60, and the border runs from 60 to 100. Without room only the corner handles stay
    // visible.
    _rectangle = rectangle;
    for (const auto& [handle, x, y] : sides) {
        (this->*handle)->setVisible(hasRoom() || (x != 0.5 && y != 0.5));
        (this->*handle)
            ->moveTo(rectangle.x() + x * rectangle.width(), rectangle.y() + y * rectangle.height());
    }
    const auto frame = rectangle.normalized();
    border->moveTo(frame.topLeft());
    border->resizeTo(frame.size());
}

// Between corners that are close together there is no room for a finger.
bool ResizerTool::hasRoom() const
{
    return std::min(std::abs(_rectangle.width()), std::abs(_rectangle.height())) > 2 * theme::Touch;
}

const Button* ResizerTool::handleAt(QPointF point) const
{
    constexpr double Seen = 8; // of a handle, within the frame
    const Button* nearest = nullptr;
    auto distance = std::numeric_limits<double>::infinity();
    for (const auto& side : sides) {
        const auto& handle = *(this->*side.handle);
        const auto way = point - QPointF(handle.x(), handle.y());
        // The larger of the two offsets, so a handle's reach is a square. At equal distance the
        // earlier one in the table wins.
        const auto away = std::max(std::abs(way.x()), std::abs(way.y()));
        if (!handle.isVisible() || away >= distance)
            continue;
        nearest = &handle;
        distance = away;
    }
    // A short text is tapped twice, although its frame has appeared with the first tap.
    const bool isOnContent = !hasRoom() && distance > Seen && _rectangle.normalized().contains(point);
    // In a cramped frame, a point inside that is 10 away from the nearest handle goes to the
    // content; at 7 it still goes to the handle.
    return isOnContent ? nullptr : nearest;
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
            // Only the dragged edges change. With the right edge at 200 and a least width of 50,
            // the left one stops at 150; with AnySize the limit lies so far off that the edges can
            // pass each other.
            auto corner = _rectangle.topLeft(), far = _rectangle.bottomRight();
            if (side.x == 0)
                corner.setX(std::min(point.x(), far.x() - _least.width()));
            if (side.x == 1)
                far.setX(std::max(point.x(), corner.x() + _least.width()));
            if (side.y == 0)
                corner.setY(std::min(point.y(), far.y() - _least.height()));
            if (side.y == 1)
                far.setY(std::max(point.y(), corner.y() + _least.height()));
            setHandlesRect({ corner, far });
            dispatch(ResizerToolEvent(ResizerToolEvent::RESIZE_UPDATE, _rectangle));
        },
        [this](PointerEvent&) { dispatch(ResizerToolEvent(ResizerToolEvent::RESIZE_END, _rectangle)); });
}

} // namespace engine
