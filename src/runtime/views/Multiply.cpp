#include "runtime/views/Multiply.h"

#include "runtime/events/Background.h"
#include "runtime/views/ReusedImage.h"

#include <QPaintEngine>
#include <QPainter>
#include <QSemaphore>

#include <algorithm>
#include <atomic>
#include <functional>
#include <memory>

namespace runtime {
namespace {

// A painter's own way takes one pixel after the other, and many times as long. Here short loops run over
// plain arrays, which the compiler turns into steps of many pixels. For one colour of a pixel, in parts of
// 255:
//     picture * (below + what shines through there) + below * what shines through the picture
constexpr int Step = 256;
constexpr int Share = 1 << 16; // so many pixels are worth another thread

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

void mix(const quint32* below, const quint32* onBlack, const quint32* onWhite, quint32* result, int count)
{
    const auto* ground = reinterpret_cast<const uchar*>(below);
    const auto* black = reinterpret_cast<const uchar*>(onBlack);
    const auto* white = reinterpret_cast<const uchar*>(onWhite);
    auto* to = reinterpret_cast<uchar*>(result);
    for (int i = 0; i < 4 * count; ++i)
        to[i] = part(white[i] * ground[i] + black[i] * (255 - ground[i]));
}

// Where there may be nothing beneath, the picture is as transparent as the ground could be seen through it.
void mixWithGaps(
    const quint32* below, const quint32* onBlack, const quint32* onWhite, quint32* result, int count)
{
    for (int i = 0; i < count; ++i) {
        const auto gap = 255 - qAlpha(below[i]);
        const auto through = [&](int shift) {
            return int(onWhite[i] >> shift & 255) - int(onBlack[i] >> shift & 255);
        };
        const auto covered = 255 - std::clamp(std::min({ through(0), through(8), through(16) }), 0, 255);
        quint32 pixel = quint32(qAlpha(below[i]) + part(gap * covered)) << 24;
        for (const int shift : { 0, 8, 16 }) {
            const int ground = below[i] >> shift & 255, black = onBlack[i] >> shift & 255;
            const int alone = std::max(0, int(onWhite[i] >> shift & 255) - 255 + covered);
            const int sum = part(std::max(0, through(shift)) * ground) + part(black * qAlpha(below[i]))
                + part(alone * gap);
            pixel |= quint32(std::min(sum, int(pixel >> 24))) << shift;
        }
        result[i] = pixel;
    }
}

const quint32* pixels(const QImage& image, QPoint place)
{
    return reinterpret_cast<const quint32*>(image.constScanLine(place.y())) + place.x();
}

// The picture on which the painter paints; none: its pixels can't be read.
const QImage* ground(const QPainter& painter)
{
    const auto* image = dynamic_cast<const QImage*>(painter.paintEngine()->paintDevice());
    const auto format = image ? image->format() : QImage::Format_Invalid;
    return format == QImage::Format_RGB32 || format == QImage::Format_ARGB32_Premultiplied ? image : nullptr;
}

// Calls act(0) to act(count - 1), on this thread and on those workers that have nothing else to do.
void shareOut(int count, const std::function<void(int)>& act)
{
    struct Progress {
        std::atomic<int> next = 0;
        QSemaphore done;
    };
    // Nobody waits for a worker that wakes up late: it finds nothing left to do, and calls nobody.
    const auto progress = std::make_shared<Progress>();
    const auto work = [progress, count, &act] {
        for (int part = progress->next++; part < count; part = progress->next++) {
            act(part);
            progress->done.release();
        }
    };
    for (int threads = 1; threads < count && workers().tryStart(work);)
        ++threads;
    work();
    progress->done.acquire(count);
}

// change(below, place, result, count) says what becomes of some pixels that lie side by side.
template <class Change>
void change(QPainter& painter, const QImage& ground, const QRect& wanted, const Change& change)
{
    const auto area = wanted & ground.rect();
    if (area.isEmpty())
        return;
    auto changed = reusedImage(area.size(), ground.format());
    auto* bits = changed.bits();
    const auto lines = std::max(1, Share / area.width());
    shareOut((area.height() + lines - 1) / lines, [&](int part) {
        for (int line = part * lines; line < std::min(area.height(), (part + 1) * lines); ++line) {
            auto* to = reinterpret_cast<quint32*>(bits + line * changed.bytesPerLine());
            for (int x = 0; x < area.width(); x += Step) {
                const QPoint place(area.left() + x, area.top() + line);
                change(pixels(ground, place), place, to + x, std::min(Step, area.width() - x));
            }
        }
    });
    painter.setCompositionMode(QPainter::CompositionMode_Source);
    painter.drawImage(area.topLeft(), changed);
}

} // namespace

void drawMultiplied(QPainter& painter, QPoint corner, const QImage& picture)
{
    const auto* below = ground(painter);
    if (!below) {
        painter.setCompositionMode(QPainter::CompositionMode_Multiply);
        painter.drawImage(corner, picture);
        return;
    }
    const auto act = below->format() == QImage::Format_RGB32 ? multiplyOpaque : multiply;
    change(painter, *below, { corner, picture.size() },
        [&](const quint32* from, QPoint place, quint32* to, int count) {
            act(from, pixels(picture, place - corner), to, count);
        });
}

void drawBetween(
    QPainter& painter, const QRect& area, QPoint corner, const QImage& onBlack, const QImage& onWhite)
{
    const auto* below = ground(painter);
    if (!below) {
        painter.setCompositionMode(QPainter::CompositionMode_Multiply);
        painter.drawImage(area.topLeft(), onWhite, area.translated(-corner));
        return;
    }
    const auto act = below->format() == QImage::Format_RGB32 ? mix : mixWithGaps;
    change(painter, *below, area & QRect(corner, onWhite.size()),
        [&](const quint32* from, QPoint place, quint32* to, int count) {
            act(from, pixels(onBlack, place - corner), pixels(onWhite, place - corner), to, count);
        });
}

} // namespace runtime
