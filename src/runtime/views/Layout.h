#pragma once

#include <QMarginsF>
#include <QRectF>

#include <limits>
#include <memory>
#include <optional>
#include <vector>

namespace runtime {

class View;

// A distance, size or place that nobody has set.
inline constexpr double Unset = std::numeric_limits<double>::quiet_NaN();
inline bool isSet(double value)
{
    return value == value;
}

// What a view wishes of the layout of its parent.
struct LayoutWish {
    // Distances to the edges and to the centre lines of the parent.
    double left = Unset, right = Unset, top = Unset, bottom = Unset;
    double horizontalCenter = Unset, verticalCenter = Unset;
    double width = Unset, height = Unset;
    double percentWidth = Unset, percentHeight = Unset; // of the parent's room
    double minWidth = 0, minHeight = 0;
    double maxWidth = std::numeric_limits<double>::infinity(), maxHeight = maxWidth;
    bool inLayout = true; // false: takes no room, keeps its own place

    bool operator==(const LayoutWish& other) const;
    bool hasPlace() const; // names an edge or a centre line
};

// Some of these wishes: what isn't named stays as it was, Unset takes a wish back.
struct WishChange {
    using Length = std::optional<double>;

    Length left{}, right{}, top{}, bottom{};
    Length horizontalCenter{}, verticalCenter{};
    Length width{}, height{};
    Length percentWidth{}, percentHeight{};
    Length minWidth{}, minHeight{};
    Length maxWidth{}, maxHeight{};
    std::optional<bool> inLayout{};

    void applyTo(LayoutWish& wish) const;
};

// Arranges children. One that is scaled or turned counts with the box that it covers.
class Layout {
public:
    virtual ~Layout() = default;
    virtual QSizeF measure(const View& group) const = 0;
    virtual void layOut(View& group, QSizeF size) const = 0;

protected:
    class Child;
    static std::vector<Child> childrenOf(const View& group); // that take room
};

// Each child by its own wishes. One that names neither edge nor centre stays where it was put, and may
// be zoomed and turned there: nothing is laid out anew.
class FreeLayout : public Layout {
public:
    QSizeF measure(const View& group) const override;
    void layOut(View& group, QSizeF size) const override;
};

enum class Align { Start, Center, End, Stretch };

struct LineOptions {
    double gap = 8;
    QMarginsF padding;
    Align along = Align::Start; // where the children stand when room is left over
    Align across = Align::Start;
};

// Children side by side or one below the other; percentages share what the others leave.
class LineLayout : public Layout {
public:
    LineLayout(Qt::Orientation direction, LineOptions options)
        : _direction(direction)
        , _options(options)
    {
    }
    QSizeF measure(const View& group) const override;
    void layOut(View& group, QSizeF size) const override;

private:
    Qt::Orientation _direction;
    LineOptions _options;
};

std::shared_ptr<Layout> row(LineOptions options = {});
std::shared_ptr<Layout> column(LineOptions options = {});

struct TileOptions {
    double gapX = 8, gapY = 8;
    QMarginsF padding;
    double tileWidth = Unset, tileHeight = Unset; // none: the largest child's
    bool stretch = false; // widens the tiles so that a row is full
};

// Children of one size in rows, as many in a row as fit.
class TileLayout : public Layout {
public:
    explicit TileLayout(TileOptions options)
        : _options(options)
    {
    }
    QSizeF measure(const View& group) const override;
    void layOut(View& group, QSizeF size) const override;

private:
    struct Grid {
        int columns;
        QSizeF tile;
    };
    Grid grid(const View& group, double width) const;

    TileOptions _options;
};

std::shared_ptr<Layout> tiles(TileOptions options = {});

} // namespace runtime
