/*
 * Turns closed outlines into smooth-edged pictures and paints them. add() gathers outlines while
 * their joint box wastes little room; draw() then notes for every edge how it changes the coverage
 * along each row, and picture() adds these changes up from left to right, so that the running sum
 * at a pixel tells how much of it is inside. The size and the changes belong to one draw() and are
 * set before the edges come. Whatever is still gathered is drawn when the ink goes, so the painter
 * and the lines must outlast it.
 */
#include "Ink.h"

#include <algorithm>
#include <cmath>

namespace runtime::movies {
namespace {

// Where an edge runs through a row of pixels, and how much of its height it takes, downwards or upwards.
struct Crossing {
    // left is never greater than right, which addEdge() sees to; the height is negative for an
    // edge that runs upwards.
    float left, right;
    float height;
};

// All pixels to the right of an edge are covered by its height, those that it crosses in part.
void cover(float* row, const Crossing& crossing)
{
    auto add = [row](int pixel, float middle, float height) {
        // The edge leaves the part of the pixel to its left bare, and the next pixel makes up for
        // it. At 2.25 with height 1, pixel 2 gets 0.75 and pixel 3 gets 0.25, so the sums are 0.75
        // and then 1.
        const float beyond = height * (middle - float(pixel));
        row[pixel] += height - beyond;
        row[pixel + 1] += beyond;
    };
    const auto& [left, right, height] = crossing;
    const int first = int(left), last = int(right);
    // This also keeps upright edges, whose left equals right, away from the division below.
    if (first == last) {
        add(first, (left + right) / 2, height);
        return;
    }
    const float perPixel = height / (right - left);
    for (int pixel = first; pixel <= last; ++pixel) {
        const float start = std::max(left, float(pixel)), end = std::min(right, float(pixel + 1));
        add(pixel, (start + end) / 2, perPixel * (end - start));
    }
}

// What of it lies on the row. All that lies to the left of the row covers the whole of it.
Crossing within(float* row, const Crossing& crossing, float end)
{
    const auto& [left, right, height] = crossing;
    // Sums run to the right, so an edge behind the end of the row changes no pixel in it.
    if (left >= end)
        return {};
    if (right <= 0) {
        row[0] += height;
        return {};
    }
    const float perPixel = right > left ? height / (right - left) : 0;
    // The height is shared out by width. From -1 to 3 with height 1 and the end at 2, 0.25 lies
    // before the row and goes to its first pixel, 0.25 lies behind and is dropped, and 0.5 remains
    // from 0 to 2.
    const float before = std::max(-left, 0.0f) * perPixel, behind = std::max(right - end, 0.0f) * perPixel;
    row[0] += before;
    return { std::max(left, 0.0f), std::min(right, end), height - before - behind };
}

// Scales all four parts by covered / 255, two at a time in one number. Each product with its
// rounding stays below 65536, so none spills into its neighbour: 200 at 128 gives 25600 + 100 +
// 128, which is 100 after the shift. The pixel has to be premultiplied, as alpha shrinks along
// with the colours.
QRgb part(QRgb pixel, uint covered)
{
    constexpr uint Even = 0x00ff00ff, Half = 0x00800080;
    const uint low = (pixel & Even) * covered, high = (pixel >> 8 & Even) * covered;
    return ((low + (low >> 8 & Even) + Half) >> 8 & Even) | ((high + (high >> 8 & Even) + Half) & ~Even);
}

} // namespace

Ink::Lines Ink::linesOf(const QPainterPath& path, qreal tolerance)
{
    constexpr int MostPieces = 64;
    Lines lines;
    for (int i = 0; i < path.elementCount(); ++i) {
        const QPointF point = path.elementAt(i);
        if (path.elementAt(i).isMoveTo())
            lines.append(QPolygonF());
        if (!path.elementAt(i).isCurveTo()) {
            lines.last().append(point);
            continue;
        }
        // A path begins with a move, so there is a line with a last point to start from. A curve
        // takes three elements: this one and the two behind it.
        const QPointF start = lines.last().last(), other = path.elementAt(i + 1), end = path.elementAt(i + 2);
        const qreal bend = std::max(
            (start - 2 * point + other).manhattanLength(), (point - 2 * other + end).manhattanLength());
        // The error of n equal pieces is at most 0.75 * bend / n², so a bend of 12 and a tolerance
        // of 0.25 need 6. Beyond the 64th piece the tolerance no longer holds.
        const int pieces
            = int(std::clamp<qreal>(std::ceil(std::sqrt(0.75 * bend / tolerance)), 1, MostPieces));
        for (int piece = 1; piece <= pieces; ++piece) {
            const qreal t = qreal(piece) / pieces, u = 1 - t;
            lines.last().append(
                u * u * u * start + 3 * u * u * t * point + 3 * u * t * t * other + t * t * t * end);
        }
        i += 2;
    }
    return lines;
}

Ink::Ink(QPainter& painter, const QRectF& seen, const QBrush& brush, Qt::FillRule rule)
    : _painter(painter)
    , _seen(seen)
    , _brush(brush)
    , _rule(rule)
{
}

void Ink::add(const Lines& lines, const QTransform& toPixels, const QRectF& box)
{
    constexpr qreal MostWaste = 2;
    const auto united = _box | box;
    const qreal area = box.width() * box.height();
    // Two boxes of 10 by 10 with a gap of 5 span 250 pixels, less than twice their 200, and stay
    // together; with a gap of 30 they span 500, so the earlier ones are drawn first and this one
    // begins anew.
    if (united.width() * united.height() > MostWaste * (_area + area))
        draw();
    _box |= box;
    _area += area;
    _outlines.push_back({ &lines, toPixels });
}

void Ink::draw()
{
    const auto box = (_box & _seen).toAlignedRect();
    if (!box.isEmpty()) {
        _width = box.width();
        _height = box.height();
        // An edge may end exactly at the width, which touches that pixel and the one after it. For
        // a width of 10 these are 10 and 11, hence two spare places in each row.
        _changes.assign(size_t(_width + 2) * size_t(_height), 0); // the last pixel hands on to more
        const auto toImage = QTransform::fromTranslate(-box.x(), -box.y());
        for (const auto& [lines, toPixels] : _outlines) {
            for (const auto& line : *lines)
                addEdges(line, toPixels * toImage);
        }

        // The boxes are pixels already, so the painter should have no transform of its own here.
        _painter.drawImage(box.topLeft(), picture(box));
    }
    // This happens for unseen outlines too, as add() needs an empty box and no area to begin the
    // next batch.
    _outlines.clear();
    _box = {};
    _area = 0;
}

void Ink::addEdges(const QPolygonF& line, const QTransform& toImage)
{
    // Only the affine part of the transform counts; perspective is ignored.
    const auto m11 = float(toImage.m11()), m12 = float(toImage.m12()), m21 = float(toImage.m21()),
               m22 = float(toImage.m22()), dx = float(toImage.dx()), dy = float(toImage.dy());
    auto place = [&](QPointF point) {
        const auto x = float(point.x()), y = float(point.y());
        return std::pair(x * m11 + y * m21 + dx, x * m12 + y * m22 + dy);
    };
    // The line must not be empty. If its last point repeats the first, this edge has no height and
    // is dropped.
    auto [fromX, fromY] = place(line.last()); // an open one would ink all that follows
    for (const auto& point : line) {
        const auto [toX, toY] = place(point);
        addEdge(fromX, fromY, toX, toY);
        fromX = toX;
        fromY = toY;
    }
}

void Ink::addEdge(float fromX, float fromY, float toX, float toY)
{
    // What lies above or below the picture can be cut off, since each row is summed by itself.
    // What lies to the left cannot, as it covers the row; within() deals with that.
    const float top = std::max(std::min(fromY, toY), 0.0f),
                bottom = std::min(std::max(fromY, toY), float(_height));
    constexpr float Least = 1e-6f; // below it, the slope may be endless
    if (!(bottom - top > Least))
        return;
    const float sign = fromY < toY ? 1 : -1, slope = (toX - fromX) / (toY - fromY), end = float(_width);
    const bool isInside = std::min(fromX, toX) >= 0 && std::max(fromX, toX) <= end;
    float x = fromX + (top - fromY) * slope;
    auto* row = _changes.data() + int(top) * (_width + 2);
    for (int y = int(top); float(y) < bottom; ++y, row += _width + 2) {
        // From (2, 0.5) to (4, 2.5) the rows 0, 1 and 2 get heights of 0.5, 1 and 0.5, while x
        // moves from 2 to 2.5, 3.5 and 4.
        const float height = std::min(float(y + 1), bottom) - std::max(float(y), top),
                    next = x + slope * height;
        const Crossing crossing{ std::min(x, next), std::max(x, next), sign * height };
        movies::cover(row, isInside ? crossing : within(row, crossing, end));
        x = next;
    }
}

QImage Ink::picture(const QRect& box) const
{
    QImage image(box.size(), QImage::Format_ARGB32_Premultiplied);
    const bool isPlain = _brush.style() == Qt::SolidPattern;
    if (!isPlain) {
        // A new image holds arbitrary pixels. A plain colour overwrites each of them below, but a
        // pattern is painted onto them and needs a clear ground.
        image.fill(Qt::transparent);
        QPainter painter(&image);
        painter.setRenderHints(_painter.renderHints());
        painter.translate(-box.topLeft());
        painter.fillRect(box, _brush);
    }

    const auto color = qPremultiply(_brush.color().rgba());
    // A plain colour has only 256 possible results, so they are worked out once instead of for
    // each pixel.
    std::array<QRgb, 256> shades;
    for (uint covered = 0; covered < shades.size(); ++covered)
        shades[covered] = part(color, covered);
    std::vector<uchar> covered(size_t(box.width()));
    for (int y = 0; y < box.height(); ++y) {
        cover(covered, _changes.data() + y * (_width + 2));
        auto* pixels = reinterpret_cast<QRgb*>(image.scanLine(y));
        if (isPlain)
            std::transform(covered.begin(), covered.end(), pixels, [&](uchar part) { return shades[part]; });
        else
            std::transform(covered.begin(), covered.end(), pixels, pixels,
                [](uchar covered, QRgb pixel) { return part(pixel, covered); });
    }
    return image;
}

// How much of each pixel in a row is inked, of 255, by how often the outlines run around it.
void Ink::cover(std::vector<uchar>& covered, const float* changes) const
{
    float sum = 0;
    auto times = [&] {
        // The sign only tells which way the outline runs, which matters to neither rule.
        return std::abs(sum += *changes++);
    };
    if (_rule == Qt::WindingFill) {
        for (auto& part : covered)
            part = uchar(std::min(times(), 1.0f) * 255 + 0.5f);
        return;
    }
    for (auto& part : covered) {
        const float all = times();
        // The distance to the nearest even number: 1.25 gives 0.75, and 2, which is inside twice,
        // gives 0.
        part = uchar(std::abs(all - 2 * std::floor((all + 1) / 2)) * 255 + 0.5f);
    }
}

} // namespace runtime::movies
