#pragma once

#include <QMarginsF>
#include <QSizeF>

#include <limits>
#include <memory>

namespace runtime {

class View;

// What a view wishes of the layout of its parent. Not-a-number: no wish.
struct LayoutWish {
    static constexpr double None = std::numeric_limits<double>::quiet_NaN();

    double width = None, height = None;
    double percentWidth = None, percentHeight = None; // of the parent's room
    double minWidth = 0, minHeight = 0;
    double maxWidth = std::numeric_limits<double>::infinity(), maxHeight = maxWidth;
    // Distances to the edges and to the centre lines of the parent.
    double left = None, right = None, top = None, bottom = None;
    double horizontalCenter = None, verticalCenter = None;
    bool inLayout = true; // false: takes no room, keeps its own place

    bool operator==(const LayoutWish& other) const;
};

class Layout {
public:
    virtual ~Layout() = default;
    virtual QSizeF measure(const View& group) const = 0;
    virtual void layOut(View& group, QSizeF size) const = 0;
};

// Each child by its own wishes; one without any stays where it was put.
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
    double tileWidth = LayoutWish::None, tileHeight = LayoutWish::None; // none: the largest child's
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
