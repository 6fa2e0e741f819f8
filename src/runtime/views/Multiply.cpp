#include "runtime/views/Multiply.h"

#include <QPaintEngine>
#include <QPainter>

#include <algorithm>

namespace runtime {
namespace {

// A painter's own way takes one pixel after the other, and many times as long. Here short loops run over
// plain arrays, which the compiler turns into steps of many pixels. For one colour of a pixel, in parts of
// 255:
//     picture * (below + what shines through there) + below * what shines through the picture
constexpr int Step = 256;

quint32 transparency(quint32 pixel) // in each colour's place
{
    return (255 - (pixel >> 24)) * 0x01010101U;
}

uchar part(int product) // of 255, rounded
{
    const auto sum = quint16(product + 128);
    return uchar(quint16(sum + (sum >> 8)) >> 8);
}

void multiplyOpaque(const quint32* below, const quint32* picture, quint32* result, int count)
{
    quint32 factors[Step];
    for (int i = 0; i < count; ++i)
        factors[i] = picture[i] + transparency(picture[i]);
    const auto* factor = reinterpret_cast<const uchar*>(factors);
    const auto* ground = reinterpret_cast<const uchar*>(below);
    auto* to = reinterpret_cast<uchar*>(result);
    for (int i = 0; i < 4 * count; ++i)
        to[i] = part(factor[i] * ground[i]);
}

void multiply(const quint32* below, const quint32* picture, quint32* result, int count)
{
    quint32 grounds[Step], rests[Step];
    for (int i = 0; i < count; ++i) {
        grounds[i] = below[i] + transparency(below[i]);
        rests[i] = transparency(picture[i]);
    }
    const auto* ground = reinterpret_cast<const uchar*>(grounds);
    const auto* rest = reinterpret_cast<const uchar*>(rests);
    const auto* from = reinterpret_cast<const uchar*>(below);
    const auto* ink = reinterpret_cast<const uchar*>(picture);
    auto* to = reinterpret_cast<uchar*>(result);
    for (int i = 0; i < 4 * count; ++i)
        to[i] = part(ink[i] * ground[i] + from[i] * rest[i]);
}

const quint32* pixels(const QImage& image, QPoint place)
{
    return reinterpret_cast<const quint32*>(image.constScanLine(place.y())) + place.x();
}

} // namespace

void drawMultiplied(QPainter& painter, QPoint corner, const QImage& picture)
{
    const auto* below = dynamic_cast<const QImage*>(painter.paintEngine()->paintDevice());
    const bool isOpaque = below && below->format() == QImage::Format_RGB32;
    if (!isOpaque && (!below || below->format() != QImage::Format_ARGB32_Premultiplied)) {
        painter.setCompositionMode(QPainter::CompositionMode_Multiply);
        painter.drawImage(corner, picture);
        return;
    }

    painter.setCompositionMode(QPainter::CompositionMode_Source);
    const auto area = QRect(corner, picture.size()) & below->rect();
    // By a few lines at a time, which stay in the processor's own memory until they are drawn.
    constexpr int Lines = 16;
    QImage band(area.width(), Lines, below->format());
    for (int top = area.top(); top <= area.bottom(); top += Lines) {
        const auto lines = std::min(Lines, area.bottom() + 1 - top);
        for (int line = 0; line < lines; ++line) {
            const QPoint start(area.left(), top + line);
            const auto* from = pixels(*below, start);
            const auto* ink = pixels(picture, start - corner);
            auto* to = reinterpret_cast<quint32*>(band.scanLine(line));
            for (int x = 0; x < area.width(); x += Step)
                (isOpaque ? multiplyOpaque : multiply)(
                    from + x, ink + x, to + x, std::min(Step, area.width() - x));
        }
        painter.drawImage(QPoint(area.left(), top), band, QRect(0, 0, area.width(), lines));
    }
}

} // namespace runtime
