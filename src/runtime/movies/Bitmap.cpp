/*
 * Keeps a picture together with ever smaller halves of it and picks the one that suits a scale.
 * setImage() brings the picture to 32 bits a pixel, which half() and mean() rely on, and fills
 * _levels from large to small. level() looks through them in that order.
 */
#include "Bitmap.h"

#include <cmath>

namespace runtime::movies {
namespace {

constexpr int SmallestSide = 32;

// Averages two channels at once, each in 16 bits of its own: four times 255 plus 2 is 1022, so no
// sum runs into its neighbour. The 2 rounds: 10, 11, 11, 11 give 45 / 4, so 11.
QRgb mean(QRgb a, QRgb b, QRgb c, QRgb d)
{
    constexpr quint32 Even = 0x00ff00ff, Half = 0x00020002;
    const auto low = ((a & Even) + (b & Even) + (c & Even) + (d & Even) + Half) >> 2 & Even;
    const auto high
        = ((a >> 8 & Even) + (b >> 8 & Even) + (c >> 8 & Even) + (d >> 8 & Even) + Half) >> 2 & Even;
    return low | high << 8;
}

QImage half(const QImage& image)
{
    // An odd last column or row is dropped: 65 pixels become 32.
    const int width = image.width() / 2;
    QImage half(width, image.height() / 2, image.format());
    for (int y = 0; y < half.height(); ++y) {
        const auto* first = reinterpret_cast<const QRgb*>(image.constScanLine(2 * y));
        const auto* second = reinterpret_cast<const QRgb*>(image.constScanLine(2 * y + 1));
        auto* to = reinterpret_cast<QRgb*>(half.scanLine(y));
        for (int x = 0; x < width; ++x)
            to[x] = mean(first[2 * x], first[2 * x + 1], second[2 * x], second[2 * x + 1]);
    }
    return half;
}

} // namespace

Bitmap::Bitmap(QSize size)
    : _size(size)
{
}

void Bitmap::setImage(QImage image)
{
    if (image.isNull())
        return;
    image.convertTo(image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    _levels.push_back(std::move(image));
    // 256 x 100 gets one half, 128 x 50, and stops there, as 50 is less than 64.
    while (std::min(_levels.back().width(), _levels.back().height()) >= 2 * SmallestSide)
        _levels.push_back(half(_levels.back()));
}

Bitmap::Level Bitmap::level(const QTransform& toDevice) const
{
    if (_levels.empty())
        return {};
    const qreal width = std::hypot(toDevice.m11(), toDevice.m12()) * _size.width();
    const qreal height = std::hypot(toDevice.m21(), toDevice.m22()) * _size.height();
    size_t level = 0;
    // Goes down only while the next level still has at least the pixels to be drawn. A declared
    // 256 x 256 at scale 0.4 covers 102.4, so 128 is taken and not 64; toSize then enlarges it by
    // 2.
    while (level + 1 < _levels.size() && _levels[level + 1].width() >= width
        && _levels[level + 1].height() >= height)
        ++level;
    const auto& image = _levels[level];
    return { image,
        QTransform::fromScale(qreal(_size.width()) / image.width(), qreal(_size.height()) / image.height()) };
}

} // namespace runtime::movies
