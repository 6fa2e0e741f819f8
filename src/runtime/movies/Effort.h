#pragma once

#include <QPainterPath>

#include <algorithm>
#include <cmath>

namespace runtime::movies {

// How long it takes to draw something on a screen of three megapixels: nanoseconds, roughly.
namespace effort {

constexpr double ScreenPixels = 2048 * 1536;
constexpr double Most = 500'000'000;

inline double area(double area, double scale, double perPixel)
{
    return std::min(area * scale * scale, ScreenPixels) * perPixel;
}

inline double area(const QRectF& box, double scale, double perPixel)
{
    return area(box.width() * box.height(), scale, perPixel);
}

// What matters is how many rows of pixels the edges cross.
inline double outline(double edges, double height, double scale)
{
    constexpr double PerEdge = 100, PerRow = 5;
    return edges * PerEdge + height * scale * PerRow;
}

// How far the edges of a path lead, the way up counted as the way down.
struct Way {
    explicit Way(const QPainterPath& path)
    {
        for (int i = 1; i < path.elementCount(); ++i) {
            const auto from = path.elementAt(i - 1), to = path.elementAt(i);
            if (to.isMoveTo())
                continue;
            across += std::abs(to.x - from.x);
            down += std::abs(to.y - from.y);
        }
    }

    double across = 0, down = 0;
};

} // namespace effort

} // namespace runtime::movies
