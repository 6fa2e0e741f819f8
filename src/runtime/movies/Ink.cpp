#include "Ink.h"

#include <cmath>

namespace runtime::movies {

namespace {

void addWithinPixel(float* row, int pixel, float middle, float height)
{
    row[pixel] += height * (float(pixel + 1) - middle);
    row[pixel + 1] += height * (middle - float(pixel));
}

// All pixels to the right of an edge are covered by its height, those that it crosses in part.
inline void addWithinRow(float* row, float left, float right, float height)
{
    const int first = int(left), last = int(right);
    if (first == last) {
        addWithinPixel(row, first, (left + right) / 2, height);
        return;
    }
    const float perPixel = height / (right - left);
    for (int pixel = first; pixel <= last; ++pixel) {
        const float start = std::max(left, float(pixel)), end = std::min(right, float(pixel + 1));
        addWithinPixel(row, pixel, (start + end) / 2, perPixel * (end - start));
    }
}

} // namespace

Ink::Ink(QPainter& painter, QColor color)
    : _painter(painter)
{
    for (int covered = 0; covered < 256; ++covered) {
        const int alpha = (color.alpha() * covered + 127) / 255;
        _shades[covered] = qPremultiply(qRgba(color.red(), color.green(), color.blue(), alpha));
    }
}

void Ink::add(const QList<QPolygonF>& outline, const QTransform& toDevice, const QRectF& box)
{
    constexpr qreal MostWaste = 2;
    const auto united = _box | box;
    const qreal area = box.width() * box.height();
    if (united.width() * united.height() > MostWaste * (_area + area))
        draw();
    _box |= box;
    _area += area;
    _outlines.push_back({ &outline, toDevice });
}

void Ink::draw()
{
    if (_outlines.empty())
        return;
    constexpr qreal Rounding = 0.01;
    const auto pixels = _box.adjusted(-Rounding, -Rounding, Rounding, Rounding).toAlignedRect();
    _width = pixels.width() + 1; // what the last pixel hands on
    _changes.assign(size_t(_width) * size_t(pixels.height()), 0);
    const auto toPixels = QTransform::fromTranslate(-pixels.x(), -pixels.y());
    for (const auto& [lines, toDevice] : _outlines) {
        for (const auto& line : *lines)
            addEdges(line, toDevice * toPixels);
    }

    _pixels.resize(_changes.size());
    float covered = 0;
    for (size_t i = 0; i < _changes.size(); ++i) {
        covered += _changes[i];
        _pixels[i] = _shades[int(std::min(std::abs(covered), 1.0f) * 255 + 0.5f)];
    }
    const QImage image(reinterpret_cast<const uchar*>(_pixels.data()), pixels.width(), pixels.height(),
        _width * qsizetype(sizeof(QRgb)), QImage::Format_ARGB32_Premultiplied);
    _painter.drawImage(pixels.topLeft(), image);
    _outlines.clear();
    _box = {};
    _area = 0;
}

void Ink::addEdges(const QPolygonF& line, const QTransform& toPixels)
{
    const auto m11 = float(toPixels.m11()), m12 = float(toPixels.m12()), m21 = float(toPixels.m21()),
               m22 = float(toPixels.m22()), dx = float(toPixels.dx()), dy = float(toPixels.dy());
    auto place = [&](QPointF point) {
        const auto x = float(point.x()), y = float(point.y());
        return std::pair(x * m11 + y * m21 + dx, x * m12 + y * m22 + dy);
    };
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
    if (fromY == toY)
        return;
    const float sign = fromY < toY ? 1 : -1;
    const float slope = (toX - fromX) / (toY - fromY);
    const float top = std::min(fromY, toY), bottom = std::max(fromY, toY);
    float x = fromY < toY ? fromX : toX;
    auto* row = _changes.data() + int(top) * _width;
    for (int y = int(top); float(y) < bottom; ++y, row += _width) {
        const float height = std::min(float(y + 1), bottom) - std::max(float(y), top);
        const float next = x + slope * height;
        addWithinRow(row, std::min(x, next), std::max(x, next), sign * height);
        x = next;
    }
}

} // namespace runtime::movies
