#include "runtime/views/Layout.h"

#include "runtime/views/View.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace runtime {
namespace {

std::array<double, 14> numbers(const LayoutWish& w)
{
    return { w.width, w.height, w.percentWidth, w.percentHeight, w.minWidth, w.minHeight, w.maxWidth,
        w.maxHeight, w.left, w.right, w.top, w.bottom, w.horizontalCenter, w.verticalCenter };
}

bool takesRoom(const View& child)
{
    return child.wish().inLayout;
}

std::vector<View*> laidOut(const View& group)
{
    std::vector<View*> children;
    for (const auto& child : group.children()) {
        if (takesRoom(*child))
            children.push_back(child.get());
    }
    return children;
}

// One direction of a child in a free layout.
struct Span {
    double start, size;
};

double orZero(double value)
{
    return isSet(value) ? value : 0;
}

Span freeSpan(double room, double place, double preferred, double percent, double near, double far,
    double center, double least, double most)
{
    auto size = preferred;
    if (isSet(percent))
        size = (room - orZero(near) - orZero(far)) * std::min(percent, 100.0) / 100;
    else if (isSet(near) && isSet(far))
        size = room - near - far;
    size = std::clamp(size, std::min(least, most), most);

    if (isSet(center))
        return { std::round((room - size) / 2 + center), size };
    if (isSet(near))
        return { near, size };
    if (isSet(far))
        return { room - far - size, size };
    return { place, size };
}

double freeExtent(double place, double preferred, double near, double far, double center)
{
    if (isSet(center))
        return preferred + 2 * std::abs(center);
    if (isSet(near) || isSet(far))
        return preferred + orZero(near) + orZero(far);
    return place + preferred;
}

} // namespace

bool LayoutWish::operator==(const LayoutWish& other) const
{
    // No wish equals no wish, though not-a-number differs from itself.
    const auto same = [](double a, double b) {
        return a == b || (!isSet(a) && !isSet(b));
    };
    const auto mine = numbers(*this), others = numbers(other);
    return inLayout == other.inLayout && std::equal(mine.begin(), mine.end(), others.begin(), same);
}

QSizeF FreeLayout::measure(const View& group) const
{
    QSizeF size(0, 0);
    for (const auto* child : laidOut(group)) {
        const auto& wish = child->wish();
        const auto preferred = child->preferredSize();
        size = size.expandedTo(
            { freeExtent(child->x(), preferred.width(), wish.left, wish.right, wish.horizontalCenter),
                freeExtent(child->y(), preferred.height(), wish.top, wish.bottom, wish.verticalCenter) });
    }
    return size;
}

void FreeLayout::layOut(View& group, QSizeF size) const
{
    for (auto* child : laidOut(group)) {
        const auto& wish = child->wish();
        const auto preferred = child->preferredSize();
        const auto across = freeSpan(size.width(), child->x(), preferred.width(), wish.percentWidth,
            wish.left, wish.right, wish.horizontalCenter, wish.minWidth, wish.maxWidth);
        const auto down = freeSpan(size.height(), child->y(), preferred.height(), wish.percentHeight,
            wish.top, wish.bottom, wish.verticalCenter, wish.minHeight, wish.maxHeight);
        child->place({ across.start, down.start, across.size, down.size });
    }
}

namespace {

// A line's two directions, so that rows and columns are one piece of code.
struct Axes {
    bool isRow;

    Axes turned() const { return { !isRow }; }
    double along(QSizeF size) const { return isRow ? size.width() : size.height(); }
    double across(QSizeF size) const { return turned().along(size); }
    double percentAlong(const LayoutWish& wish) const
    {
        return isRow ? wish.percentWidth : wish.percentHeight;
    }
    double held(double length, const LayoutWish& wish) const // between the limits
    {
        const auto most = isRow ? wish.maxWidth : wish.maxHeight;
        return std::clamp(length, std::min(isRow ? wish.minWidth : wish.minHeight, most), most);
    }
    QSizeF size(double along, double across) const
    {
        return isRow ? QSizeF(along, across) : QSizeF(across, along);
    }
    QRectF rect(double start, double offset, double along, double across) const
    {
        return isRow ? QRectF(start, offset, along, across) : QRectF(offset, start, across, along);
    }
};

QSizeF paddingSize(const QMarginsF& padding)
{
    return { padding.left() + padding.right(), padding.top() + padding.bottom() };
}

double offsetFor(Align align, double spare)
{
    switch (align) {
    case Align::Center:
        return std::round(spare / 2);
    case Align::End:
        return spare;
    default:
        return 0;
    }
}

} // namespace

QSizeF LineLayout::measure(const View& group) const
{
    const Axes axes{ _direction == Qt::Horizontal };
    double along = 0, across = 0;
    const auto children = laidOut(group);
    for (const auto* child : children) {
        along += axes.along(child->preferredSize());
        across = std::max(across, axes.across(child->preferredSize()));
    }
    if (!children.empty())
        along += _options.gap * double(children.size() - 1);
    return axes.size(along, across) + paddingSize(_options.padding);
}

void LineLayout::layOut(View& group, QSizeF size) const
{
    const Axes axes{ _direction == Qt::Horizontal };
    const auto children = laidOut(group);
    if (children.empty())
        return;
    const auto room = size - paddingSize(_options.padding);
    const auto acrossRoom = axes.across(room);

    double spare = axes.along(room) - _options.gap * double(children.size() - 1);
    double percents = 0;
    for (const auto* child : children) {
        const auto percent = axes.percentAlong(child->wish());
        isSet(percent) ? percents += percent : spare -= axes.along(child->preferredSize());
    }
    const auto shared = std::max(0.0, spare);
    auto lengthOf = [&](const View& child) {
        const auto percent = axes.percentAlong(child.wish());
        const auto length = isSet(percent) ? shared * percent / std::max(percents, 100.0)
                                           : axes.along(child.preferredSize());
        return axes.held(length, child.wish());
    };
    for (const auto* child : children)
        spare -= isSet(axes.percentAlong(child->wish())) ? lengthOf(*child) : 0;

    const auto& padding = _options.padding;
    auto start
        = (axes.isRow ? padding.left() : padding.top()) + offsetFor(_options.along, std::max(0.0, spare));
    const auto top = axes.isRow ? padding.top() : padding.left();
    for (auto* child : children) {
        const auto length = lengthOf(*child);
        const auto percent = axes.turned().percentAlong(child->wish());
        auto breadth = axes.across(child->preferredSize());
        if (isSet(percent))
            breadth = acrossRoom * std::min(percent, 100.0) / 100;
        else if (_options.across == Align::Stretch)
            breadth = acrossRoom;
        breadth = axes.turned().held(breadth, child->wish());
        child->place(
            axes.rect(start, top + offsetFor(_options.across, acrossRoom - breadth), length, breadth));
        start += length + _options.gap;
    }
}

TileLayout::Grid TileLayout::grid(const View& group, double width) const
{
    QSizeF tile(0, 0);
    for (const auto* child : laidOut(group))
        tile = tile.expandedTo(child->preferredSize());
    if (isSet(_options.tileWidth))
        tile.setWidth(_options.tileWidth);
    if (isSet(_options.tileHeight))
        tile.setHeight(_options.tileHeight);

    const auto room = width - _options.padding.left() - _options.padding.right();
    const auto columns
        = std::max(1, int((room + _options.gapX) / std::max(1.0, tile.width() + _options.gapX)));
    if (_options.stretch && room > 0)
        tile.setWidth((room - _options.gapX * (columns - 1)) / columns);
    return { columns, tile };
}

QSizeF TileLayout::measure(const View& group) const
{
    const auto count = int(laidOut(group).size());
    // The height follows from the width that the group got; before it has one, a square of tiles.
    const auto [columns, tile] = group.width() > 0
        ? grid(group, group.width())
        : Grid{ std::max(1, int(std::ceil(std::sqrt(count)))), grid(group, 0).tile };
    const auto rows = (count + columns - 1) / columns;
    return QSizeF(columns * tile.width() + _options.gapX * (columns - 1),
               rows * tile.height() + _options.gapY * std::max(0, rows - 1))
        + paddingSize(_options.padding);
}

void TileLayout::layOut(View& group, QSizeF size) const
{
    const auto [columns, tile] = grid(group, size.width());
    int index = 0;
    for (auto* child : laidOut(group)) {
        const auto column = index % columns, line = index / columns;
        child->place({ { _options.padding.left() + column * (tile.width() + _options.gapX),
                           _options.padding.top() + line * (tile.height() + _options.gapY) },
            tile });
        ++index;
    }
    if (measure(group) != group.measuredSize())
        group.invalidateSize();
}

std::shared_ptr<Layout> row(LineOptions options)
{
    return std::make_shared<LineLayout>(Qt::Horizontal, options);
}
std::shared_ptr<Layout> column(LineOptions options)
{
    return std::make_shared<LineLayout>(Qt::Vertical, options);
}
std::shared_ptr<Layout> tiles(TileOptions options)
{
    return std::make_shared<TileLayout>(options);
}

} // namespace runtime
