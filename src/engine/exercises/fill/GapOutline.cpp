/*
 * Builds one path around the boxes of a gap, used both as border and as fill. outlineOf needs at
 * least one box and tries the shapes in turn: a single box, boxes that stand apart, one common
 * rectangle, and last a polygon with steps. isNear and areApart decide between them, and rounded
 * draws each shape from its corners.
 */
#include "engine/exercises/fill/FillDisplays.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr double Tolerance = 10;

bool isNear(double a, double b)
{
    // A difference of exactly 10 still counts as near.
    return std::abs(a - b) <= Tolerance;
}

// Round at every corner.
QPainterPath rounded(const std::vector<QPointF>& corners, double radius, bool isClosed = true)
{
    QPainterPath path;
    const auto count = corners.size();
    // The point where a curve meets a side: radius away from the corner, but at most half the
    // side, so that two curves on a short side don't overlap. With radius 5, a side of 20 gives 5
    // and a side of 6 gives 3. A side without length would divide by zero.
    const auto toward = [&](QPointF from, QPointF to) {
        const QLineF side(from, to);
        return side.length() > 0 ? side.pointAt(std::min(radius / side.length(), 0.5)) : from;
    };
    if (!isClosed)
        path.moveTo(corners.front());
    // An open path keeps its ends sharp: of four corners only 1 and 2 are curved. Adding count
    // first keeps the unsigned index from wrapping below 0.
    for (std::size_t at = isClosed ? 0 : 1; at < (isClosed ? count : count - 1); ++at) {
        const auto corner = corners[at];
        const auto before = corners[(at + count - 1) % count], after = corners[(at + 1) % count];
        at == 0 ? path.moveTo(toward(corner, before)) : path.lineTo(toward(corner, before));
        path.quadTo(corner, toward(corner, after));
    }
    if (isClosed)
        path.closeSubpath();
    else
        path.lineTo(corners.back());
    return path;
}

std::vector<QPointF> cornersOf(const QRectF& box)
{
    return { box.topLeft(), box.topRight(), box.bottomRight(), box.bottomLeft() };
}

// The text leaves one box at its right and goes on elsewhere: no edge there.
GapOutline openBoxes(const QRectF& first, const QRectF& last, double radius)
{
    GapOutline outline;
    // The path runs from bottom right round to top right, which leaves out the right edge; the one
    // below leaves out the left edge.
    outline.border = rounded(
        { first.bottomRight(), first.bottomLeft(), first.topLeft(), first.topRight() }, radius, false);
    outline.border.addPath(
        rounded({ last.bottomLeft(), last.bottomRight(), last.topRight(), last.topLeft() }, radius, false));
    outline.fill = outline.border;
    return outline;
}

// Boxes that aren't one below the other, from the left edge to the right.
bool areApart(const std::vector<QRectF>& boxes)
{
    const auto &first = boxes.front(), &second = boxes[1], &last = boxes.back();
    // With a first box from 100 to 300, a last one from 0 to 200 overlaps it and gets a common
    // outline; one from 0 to 80 is apart.
    if (boxes.size() == 2)
        return !(first.x() > last.x() && last.right() > first.x() && last.right() < first.right());
    return (first.width() + Tolerance < second.width() && first.right() + Tolerance < second.right())
        || (last.width() + Tolerance < second.width() && last.x() - Tolerance > second.x());
}

} // namespace

GapOutline outlineOf(const std::vector<QRectF>& boxes, double radius)
{
    const auto one = [](QPainterPath path) {
        return GapOutline{ path, path };
    };
    const auto &first = boxes.front(), &last = boxes.back();
    // This has to return before boxes[1] and size - 2 are read.
    if (boxes.size() == 1)
        return one(rounded(cornersOf(first), radius));

    const auto &second = boxes[1], &beforeLast = boxes[boxes.size() - 2];
    const bool isLeftAligned
        = std::ranges::all_of(boxes, [&](const QRectF& box) { return isNear(box.x(), first.x()); });
    const bool isRightAligned
        = std::ranges::all_of(boxes, [&](const QRectF& box) { return isNear(box.right(), first.right()); });
    // Boxes at the same height still count as sorted.
    const bool isReversed = !std::ranges::is_sorted(boxes, {}, &QRectF::y);

    if (isReversed || (!isLeftAligned && !isRightAligned && areApart(boxes))) {
        if (boxes.size() == 2)
            return openBoxes(first, last, radius);
        QPainterPath all;
        for (const auto& box : boxes)
            all.addPath(rounded(cornersOf(box), radius));
        return one(all);
    }
    if (isLeftAligned && isRightAligned)
        return one(rounded(cornersOf({ first.topLeft(), QPointF(first.right(), last.bottom()) }), radius));

    // Lines of a paragraph: the first one may begin later, the last one end earlier.
    std::vector<QPointF> corners{ first.topLeft(), first.topRight() };
    // With the line before ending at 300 and the last at 200, the outline steps in from 300 to 200
    // at the bottom of the line before.
    if (last.right() < beforeLast.right()) {
        corners.push_back(beforeLast.bottomRight());
        corners.emplace_back(last.right(), beforeLast.bottom());
    }
    corners.push_back(last.bottomRight());
    corners.push_back(last.bottomLeft());
    // The same step at the top left, walked upwards: out to the second line's left edge, then back
    // to where the first begins.
    if (first.x() > second.x() && first.x() < second.right()) {
        corners.push_back(second.topLeft());
        corners.emplace_back(first.x(), second.y());
    }
    return one(rounded(corners, radius));
}

} // namespace engine
