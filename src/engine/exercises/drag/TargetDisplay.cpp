/*
 * Computes the rectangles of a target and of the tiles on it, and adds them to the places it is
 * handed. A container lines its tiles up and grows downwards until they fit. On another target
 * each tile is placed by itself, from the offset or else the alignment.
 */
#include "engine/exercises/drag/TargetDisplay.h"

#include <algorithm>

namespace engine {

constexpr double Gap = 4; // between tiles, and around them

namespace {

double shareBefore(const QString& align) // of the room that is left
{
    return align == "center" ? 0.5 : align == "right" ? 1 : 0;
}

} // namespace

double TargetDisplay::heightFor(std::size_t tiles, double height)
{
    // Three tiles of height 30 need 3 * 34 + 4 = 106.
    return double(tiles) * (height + Gap) + Gap;
}

void TargetDisplay::arrange(TilePaper::Places& places) const
{
    auto area = home();
    const auto many = item().options.container ? areasOfMany(area.width()) : std::vector<QRectF>();
    for (const auto& tile : many)
        area.setHeight(std::max(area.height(), tile.bottom() + Gap));
    places.emplace_back(const_cast<TargetDisplay*>(this), area);

    for (std::size_t index = 0; index < _children.size(); ++index) {
        // A dragged tile gets no place, but areasOfMany has counted it, so its spot stays free
        // among the others.
        auto* tile = _children[index];
        if (!tile->isDragged())
            places.emplace_back(
                tile, many.empty() ? areaOfOne(*tile, area) : many[index].translated(area.topLeft()));
    }
}

QRectF TargetDisplay::areaOfOne(const DragDisplay& tile, const QRectF& area) const
{
    const auto size = tile.home().size(), left = area.size() - size;
    const auto corner = item().offset.value_or(
        QPointF(left.width() * shareBefore(item().styleOptions.align), left.height() / 2));
    // The corner is turned with the target, so that the tile keeps its spot on a rotated one.
    return { area.topLeft() + QTransform().rotate(rotation()).map(corner), size };
}

std::vector<QRectF> TargetDisplay::areasOfMany(double width) const
{
    const auto& layout = item().options.containerLayout;
    const bool isColumn = layout != "horizontal" && layout != "tile";
    QSizeF largest;
    for (const auto* tile : _children)
        largest = largest.expandedTo(tile->home().size());

    std::vector<QRectF> areas;
    std::size_t lineStart = 0;
    double y = Gap, lineEnd = 0;
    const auto alignLine = [&] {
        const auto free = areas.empty() ? 0 : std::max(0.0, width - Gap - areas.back().right());
        for (; lineStart < areas.size(); ++lineStart)
            areas[lineStart].translate(free * shareBefore(item().styleOptions.align), 0);
    };
    for (const auto* tile : _children) {
        auto size = layout == "tile" ? largest : tile->home().size();
        size.setWidth(std::min(size.width(), width - 2 * Gap));
        auto x = areas.size() > lineStart ? areas.back().right() + Gap : Gap;
        // The first tile of a line never wraps. In a row 100 wide, tiles of 40 start at 4 and 48;
        // a third would end at 132, past 96, and opens a new line.
        if (areas.size() > lineStart && (isColumn || x + size.width() > width - Gap)) {
            alignLine();
            x = Gap;
            y = lineEnd + Gap;
        }
        areas.emplace_back(QPointF(x, y), size);
        lineEnd = std::max(lineEnd, y + size.height());
    }
    alignLine();
    return areas;
}

} // namespace engine
