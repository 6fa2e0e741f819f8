/*
 * Measures groups and places their children: by each child's own wishes, in a line, or in tiles.
 * The layouts work on short-lived Child objects, which present a view as the box that it covers in
 * its parent, and turn the box that a layout chooses back into the view's own place and size.
 * Measuring goes by preferred sizes and changes nothing; laying out shares the size that the group
 * got and places the views. For tiles the two are tied together, as their height follows from the
 * width.
 */
#include "runtime/views/Layout.h"

#include "runtime/views/View.h"

#include <algorithm>
#include <cmath>

namespace runtime {
namespace {

struct Length {
    double LayoutWish::*wished;
    WishChange::Length WishChange::*changed;
};
// Equality and changes both run through this table: a length of LayoutWish that is missing here
// would be neither compared nor changed.
constexpr Length Lengths[] = {
    { &LayoutWish::left, &WishChange::left },
    { &LayoutWish::right, &WishChange::right },
    { &LayoutWish::top, &WishChange::top },
    { &LayoutWish::bottom, &WishChange::bottom },
    { &LayoutWish::horizontalCenter, &WishChange::horizontalCenter },
    { &LayoutWish::verticalCenter, &WishChange::verticalCenter },
    { &LayoutWish::width, &WishChange::width },
    { &LayoutWish::height, &WishChange::height },
    { &LayoutWish::percentWidth, &WishChange::percentWidth },
    { &LayoutWish::percentHeight, &WishChange::percentHeight },
    { &LayoutWish::minWidth, &WishChange::minWidth },
    { &LayoutWish::minHeight, &WishChange::minHeight },
    { &LayoutWish::maxWidth, &WishChange::maxWidth },
    { &LayoutWish::maxHeight, &WishChange::maxHeight },
};

// One direction of a child in a free layout.
struct Span {
    double start, size;
};

// The upper limit wins where the two contradict each other: least 100 and most 60 give 60.
// std::clamp needs a lower bound that isn't above the upper one.
double held(double length, double least, double most)
{
    return std::clamp(length, std::min(least, most), most);
}

double orZero(double value)
{
    return isSet(value) ? value : 0;
}

// A percentage goes before two edges, and these before the preferred size; the limits hold for all
// three. For the place, the centre goes before the near edge, and that before the far one. In a
// room of 400 with near 10, far 30 and 50 percent, the size is 360 / 2 = 180 and the start 10.
Span freeSpan(double room, double place, double preferred, double percent, double near, double far,
    double center, double least, double most)
{
    auto size = preferred;
    if (isSet(percent))
        size = (room - orZero(near) - orZero(far)) * std::min(percent, 100.0) / 100;
    else if (isSet(near) && isSet(far))
        size = room - near - far;
    size = held(size, least, most);

    if (isSet(center))
        return { std::round((room - size) / 2 + center), size };
    if (isSet(near))
        return { near, size };
    if (isSet(far))
        return { room - far - size, size };
    return { place, size };
}

// A shift from the centre counts twice, since the room grows on both sides: a child of 100 shifted
// by 20 needs 140, where it runs from 40 to 140.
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
    const auto isSame = [&](const Length& length) {
        const auto mine = this->*length.wished, others = other.*length.wished;
        return mine == others || (!isSet(mine) && !isSet(others));
    };
    return inLayout == other.inLayout && std::all_of(std::begin(Lengths), std::end(Lengths), isSame);
}

void WishChange::applyTo(LayoutWish& wish) const
{
    for (const auto& length : Lengths)
        wish.*length.wished = (this->*length.changed).value_or(wish.*length.wished);
    wish.inLayout = inLayout.value_or(wish.inLayout);
}

// Sizes and percentages don't count: FreeLayout leaves a child with these alone at its own x and
// y.
bool LayoutWish::hasPlace() const
{
    return isSet(left) || isSet(right) || isSet(top) || isSet(bottom) || isSet(horizontalCenter)
        || isSet(verticalCenter);
}

// ---- Children as a layout sees them

class Layout::Child {
public:
    explicit Child(View& view, bool isTransformed)
        : preferred(view.preferredSize())
        , least(view.wish().minWidth, view.wish().minHeight)
        , most(view.wish().maxWidth, view.wish().maxHeight)
        , _view(view)
        , _isTransformed(isTransformed)
    {
        if (!_isTransformed)
            return;
        // The covered box has to come first: a child that can't stretch takes it for both limits,
        // so that no layout changes its size.
        preferred = coveredBy(preferred).size();
        least = canStretch() ? scaled(least) : preferred;
        most = canStretch() ? scaled(most) : preferred;
    }
    Child untransformed() const { return Child(_view, false); }

    const LayoutWish& wish() const { return _view.wish(); }
    QPointF corner() const { return coveredBy(_view.size()).topLeft() + QPointF(_view.x(), _view.y()); }

    void cover(const QRectF& area) const
    {
        // A turned view's own place isn't the corner of its box. Turned by 90 degrees about that
        // place, 100 by 40 covers 40 by 100 and reaches 40 to the left, so for an area at x = 10
        // the view goes to x = 50.
        const auto size = canStretch() ? unscaled(area.size()) : _view.preferredSize();
        View::place(_view, { area.topLeft() - coveredBy(size).topLeft(), size });
    }

    QSizeF preferred, least, most; // of the box that it covers

private:
    // One that stands askew, or has no extent, keeps its natural size.
    bool canStretch() const
    {
        // Only at quarter turns does each side of the box follow from one side of the view, and a
        // scale of zero would have unscaled() divide by it.
        return !_isTransformed
            || (std::fmod(_view.rotation(), 90) == 0 && _view.scaleX() != 0 && _view.scaleY() != 0);
    }
    bool isOnItsSide() const { return std::fmod(_view.rotation(), 180) != 0; }

    QRectF coveredBy(QSizeF size) const // from the view's own place
    {
        const QRectF box({}, size);
        return _isTransformed ? _view.transform().mapRect(box).translated(-_view.x(), -_view.y()) : box;
    }
    QSizeF scaled(QSizeF size) const
    {
        // The scales belong to the view's own axes, so they come before the swap, and unscaled()
        // goes the other way round. 100 by 40 at twice the width and 90 degrees becomes 200 by 40,
        // then 40 by 200. Mirrored views have negative scales, hence the absolute values.
        size = { size.width() * std::abs(_view.scaleX()), size.height() * std::abs(_view.scaleY()) };
        return isOnItsSide() ? size.transposed() : size;
    }
    QSizeF unscaled(QSizeF size) const
    {
        if (!_isTransformed)
            return size;
        if (isOnItsSide())
            size.transpose();
        return { size.width() / std::abs(_view.scaleX()), size.height() / std::abs(_view.scaleY()) };
    }

    View& _view;
    bool _isTransformed;
};

// Each Child refers to its view and takes the preferred size and the limits at once, so the list
// is good for one pass only, while the group keeps its children.
std::vector<Layout::Child> Layout::childrenOf(const View& group)
{
    std::vector<Child> children;
    children.reserve(group.children().size());
    for (const auto& child : group.children()) {
        if (child->wish().inLayout)
            children.emplace_back(*child, child->isTransformed());
    }
    return children;
}

// ---- By wishes alone

QSizeF FreeLayout::measure(const View& group) const
{
    QSizeF size(0, 0);
    for (const auto& child : childrenOf(group)) {
        const auto& wish = child.wish();
        const auto place = child.corner();
        size = size.expandedTo({ freeExtent(place.x(), child.preferred.width(), wish.left, wish.right,
                                     wish.horizontalCenter),
            freeExtent(place.y(), child.preferred.height(), wish.top, wish.bottom, wish.verticalCenter) });
    }
    return size;
}

void FreeLayout::layOut(View& group, QSizeF size) const
{
    for (const auto& listed : childrenOf(group)) {
        // Without its scale and turn, the child's corner is its own x and y, and a zoom has no
        // part in the size that it gets.
        const auto child = listed.wish().hasPlace() ? listed : listed.untransformed();
        const auto& wish = child.wish();
        const auto place = child.corner();
        const auto across = freeSpan(size.width(), place.x(), child.preferred.width(), wish.percentWidth,
            wish.left, wish.right, wish.horizontalCenter, child.least.width(), child.most.width());
        const auto down = freeSpan(size.height(), place.y(), child.preferred.height(), wish.percentHeight,
            wish.top, wish.bottom, wish.verticalCenter, child.least.height(), child.most.height());
        child.cover({ across.start, down.start, across.size, down.size });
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

// Stretch begins at the edge like Start, which shows when a limit keeps a child from filling the
// room. Across a line the spare may be negative: a breadth of 140 centred in 100 gives -20 and
// sticks out on both sides.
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
    const auto children = childrenOf(group);
    for (const auto& child : children) {
        along += axes.along(child.preferred);
        across = std::max(across, axes.across(child.preferred));
    }
    // The size is unsigned: without this check an empty group would count a huge number of gaps.
    if (!children.empty())
        along += _options.gap * double(children.size() - 1);
    return axes.size(along, across) + paddingSize(_options.padding);
}

void LineLayout::layOut(View& group, QSizeF size) const
{
    const Axes axes{ _direction == Qt::Horizontal };
    const auto children = childrenOf(group);
    if (children.empty())
        return;
    const auto room = size - paddingSize(_options.padding);
    const auto acrossRoom = axes.across(room);

    double spare = axes.along(room) - _options.gap * double(children.size() - 1);
    double percents = 0;
    for (const auto& child : children) {
        const auto percent = axes.percentAlong(child.wish());
        isSet(percent) ? percents += percent : spare -= axes.along(child.preferred);
    }
    // Kept apart from spare, which shrinks below, so that every percentage is taken of the same
    // length. A sum above 100 is scaled down, a smaller one leaves room: of 300, shares of 50 and
    // 100 percent get 100 and 200, while 25 percent alone gets 75.
    const auto shared = std::max(0.0, spare);
    auto lengthOf = [&](const Child& child) {
        const auto percent = axes.percentAlong(child.wish());
        const auto length
            = isSet(percent) ? shared * percent / std::max(percents, 100.0) : axes.along(child.preferred);
        return held(length, axes.along(child.least), axes.along(child.most));
    };
    // What a limit takes from a share isn't dealt out to the others; it stays in spare and goes to
    // the alignment.
    for (const auto& child : children)
        spare -= isSet(axes.percentAlong(child.wish())) ? lengthOf(child) : 0;

    const auto& padding = _options.padding;
    auto start
        = (axes.isRow ? padding.left() : padding.top()) + offsetFor(_options.along, std::max(0.0, spare));
    const auto top = axes.isRow ? padding.top() : padding.left();
    for (const auto& child : children) {
        const auto length = lengthOf(child);
        const auto percent = axes.turned().percentAlong(child.wish());
        // Across the line nothing is shared: each percentage is of the whole breadth, and goes
        // before Stretch.
        auto breadth = axes.across(child.preferred);
        if (isSet(percent))
            breadth = acrossRoom * std::min(percent, 100.0) / 100;
        else if (_options.across == Align::Stretch)
            breadth = acrossRoom;
        breadth = held(breadth, axes.across(child.least), axes.across(child.most));
        child.cover(
            axes.rect(start, top + offsetFor(_options.across, acrossRoom - breadth), length, breadth));
        start += length + _options.gap;
    }
}

TileLayout::Grid TileLayout::grid(const View& group, double width) const
{
    QSizeF tile(0, 0);
    for (const auto& child : childrenOf(group))
        tile = tile.expandedTo(child.preferred);
    if (isSet(_options.tileWidth))
        tile.setWidth(_options.tileWidth);
    if (isSet(_options.tileHeight))
        tile.setHeight(_options.tileHeight);

    const auto room = width - _options.padding.left() - _options.padding.right();
    // A row has one gap less than tiles, so a gap is added to the room: 320 with tiles of 100 and
    // gaps of 8 gives 328 / 108, hence 3 columns. The bounds prevent a division by zero and leave
    // one column where not even one tile fits.
    const auto columns
        = std::max(1, int((room + _options.gapX) / std::max(1.0, tile.width() + _options.gapX)));
    // This replaces a tile width that was set, too, but only after that has decided the number of
    // columns.
    if (_options.stretch && room > 0)
        tile.setWidth((room - _options.gapX * (columns - 1)) / columns);
    return { columns, tile };
}

QSizeF TileLayout::measure(const View& group) const
{
    const auto count = int(childrenOf(group).size());
    // The height follows from the width that the group got; before it has one, a square of tiles.
    const auto [columns, tile] = group.width() > 0
        ? grid(group, group.width())
        : Grid{ std::max(1, int(std::ceil(std::sqrt(count)))), grid(group, 0).tile };
    // Rounds up: 7 tiles in 3 columns make 9 / 3 = 3 rows. An empty group has none, and the bound
    // below keeps it from subtracting a gap.
    const auto rows = (count + columns - 1) / columns;
    return QSizeF(columns * tile.width() + _options.gapX * (columns - 1),
               rows * tile.height() + _options.gapY * std::max(0, rows - 1))
        + paddingSize(_options.padding);
}

void TileLayout::layOut(View& group, QSizeF size) const
{
    const auto [columns, tile] = grid(group, size.width());
    int index = 0;
    for (const auto& child : childrenOf(group)) {
        const auto column = index % columns, line = index / columns;
        child.cover({ { _options.padding.left() + column * (tile.width() + _options.gapX),
                          _options.padding.top() + line * (tile.height() + _options.gapY) },
            tile });
        ++index;
    }
    // Measuring goes by the group's current width, which may have changed since it was last
    // measured, and the number of rows with it. Without the comparison, every layout would
    // invalidate the size again.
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
