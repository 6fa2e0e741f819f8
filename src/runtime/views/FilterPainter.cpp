/*
 * Makes shadows, glows and bevels from the alpha of a picture. The alpha is taken once as a mask,
 * which is shifted, blurred and coloured for each filter, and inverted where the effect lies
 * inside. applyFilters() paints the results under or onto the picture itself, shadowsOf() into a
 * separate one of the same size. Neither enlarges the picture, so the caller has to leave room;
 * filterMargins() and filterReach() tell how much.
 */
#include "runtime/views/FilterPainter.h"

#include <QPainter>

#include <algorithm>
#include <cmath>

namespace runtime {
namespace {

QPointF offsetOf(const Filter& filter, double scale)
{
    const auto angle = filter.angle * M_PI / 180;
    return QPointF(std::cos(angle), std::sin(angle)) * filter.distance * scale;
}

// The mean of 2 * radius + 1 neighbours, along lines of `count` values that lie `step` apart.
void blurLine(const uchar* from, uchar* to, int count, qsizetype step, int radius)
{
    // The sum slides along: one value enters and one leaves, so the work per step doesn't grow
    // with the radius. Beyond the ends counts as 0: the values 0, 90, 0 with radius 1 give 30, 30,
    // 30. Source and target must be separate, because a value is read again when it leaves.
    const int size = 2 * radius + 1;
    int sum = 0;
    for (int i = -radius; i <= radius; ++i)
        sum += i >= 0 && i < count ? from[i * step] : 0;
    for (int i = 0; i < count; ++i) {
        to[i * step] = uchar(sum / size);
        const int in = i + radius + 1, out = i - radius;
        sum += (in < count ? from[in * step] : 0) - (out >= 0 ? from[out * step] : 0);
    }
}

QImage moved(const QImage& mask, QPointF offset)
{
    QImage result(mask.size(), QImage::Format_Alpha8);
    result.fill(0);
    QPainter painter(&result);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(offset, mask);
    return result;
}

QImage inverted(QImage mask)
{
    for (int y = 0; y < mask.height(); ++y) {
        auto* line = mask.scanLine(y);
        std::transform(line, line + mask.width(), line, [](uchar value) { return uchar(255 - value); });
    }
    return mask;
}

QImage coloured(const QImage& mask, QColor color, double strength)
{
    QImage result(mask.size(), QImage::Format_ARGB32_Premultiplied);
    const auto base = color.rgba();
    for (int y = 0; y < mask.height(); ++y) {
        const auto* from = mask.constScanLine(y);
        auto* to = reinterpret_cast<QRgb*>(result.scanLine(y));
        for (int x = 0; x < mask.width(); ++x) {
            // Strength is capped before the colour's alpha comes in, so that alpha is the most a
            // pixel gets: a mask value of 100 with strength 3 is cut to 255 and, for an alpha of
            // 80, gives 80.
            const auto alpha = std::min(255.0, from[x] * strength) * qAlpha(base) / 255;
            to[x] = qPremultiply(qRgba(qRed(base), qGreen(base), qBlue(base), int(alpha)));
        }
    }
    return result;
}

// Inner ones are to be drawn within the shape.
void drawShadow(QPainter& painter, const QImage& shape, const Filter& filter, double scale)
{
    const auto offset = filter.kind == Filter::Kind::Shadow ? offsetOf(filter, scale) : QPointF();
    const auto blur = filter.blur * scale;
    if (filter.inner) {
        // The shadow falls where the shifted shape leaves a gap: moved down, it darkens the upper
        // edge.
        const auto rim = inverted(blurred(moved(shape, offset), { blur, blur }));
        painter.drawImage(0, 0, coloured(rim, filter.color, filter.strength));
    } else {
        painter.drawImage(offset, coloured(blurred(shape, { blur, blur }), filter.color, filter.strength));
    }
}

void drawBevel(QPainter& painter, const QImage& shape, const Filter& filter, double scale)
{
    const auto offset = offsetOf(filter, scale);
    const auto blur = filter.blur * scale;
    const auto soft = blurred(shape, { blur, blur });
    // For an angle of 90 the mask moves up and leaves its gap at the bottom, which gets dark;
    // moved down, it leaves the top bright.
    const auto dark = inverted(moved(soft, -offset));
    const auto bright = inverted(moved(soft, offset));
    painter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
    painter.drawImage(0, 0, coloured(dark, filter.color, filter.strength));
    painter.drawImage(0, 0, coloured(bright, QColor(255, 255, 255, filter.color.alpha()), filter.strength));
}

} // namespace

QImage blurred(QImage picture, QSizeF box, int times)
{
    // A box of 4 gives a radius of 2 and so the mean of 5 pixels; a box below 1 rounds to no blur.
    const int across = int(std::round(box.width() / 2)), down = int(std::round(box.height() / 2));
    if (across <= 0 && down <= 0)
        return picture;
    const int parts = picture.depth() / 8; // of a pixel, a byte each
    QImage other(picture.size(), picture.format());
    for (int time = 0; time < times; ++time) {
        // Rows go from picture to other and columns back again, so both passes must run even if
        // one radius is 0, which merely copies.
        for (int y = 0; y < picture.height(); ++y) {
            for (int part = 0; part < parts; ++part)
                blurLine(picture.constScanLine(y) + part, other.scanLine(y) + part, picture.width(), parts,
                    across);
        }
        for (int x = 0; x < picture.width() * parts; ++x)
            blurLine(
                other.constBits() + x, picture.bits() + x, picture.height(), picture.bytesPerLine(), down);
    }
    return picture;
}

QMarginsF filterMargins(const Filters& filters)
{
    QMarginsF margins;
    for (const auto& filter : filters) {
        if (filter.inner || filter.kind == Filter::Kind::Bevel)
            continue;
        // One pass reaches half the blur, so this has room for three and a pixel more. A shadow
        // with blur 4, distance 3 and angle 90 gets 7 left and right, 4 above and 10 below.
        const auto reach = filter.blur * 1.5 + 1;
        const auto offset = filter.kind == Filter::Kind::Shadow ? offsetOf(filter, 1) : QPointF();
        margins = QMarginsF(std::max(margins.left(), reach - offset.x()),
            std::max(margins.top(), reach - offset.y()), std::max(margins.right(), reach + offset.x()),
            std::max(margins.bottom(), reach + offset.y()));
    }
    return margins;
}

double filterReach(const Filters& filters)
{
    double reach = 0;
    // Unlike filterMargins(), this counts inner filters and bevels too, and takes the full
    // distance for each side, whatever the angle.
    for (const auto& filter : filters)
        reach = std::max(reach, filter.blur * 1.5 + 1 + std::abs(filter.distance));
    return reach;
}

Filters transformed(Filters filters, const QTransform& transform)
{
    // Blur has one size for both directions, so it grows by the geometric mean: scaled by 2 across
    // and 8 down, by 4.
    const auto scale = std::sqrt(std::abs(transform.determinant()));
    for (auto& filter : filters) {
        // Taking away the mapped origin leaves out the shift and keeps turning, stretching and
        // mirroring.
        const auto offset = transform.map(offsetOf(filter, 1)) - transform.map(QPointF());
        filter.distance = std::hypot(offset.x(), offset.y());
        filter.angle = std::atan2(offset.y(), offset.x()) * 180 / M_PI;
        filter.blur *= scale;
    }
    return filters;
}

void applyFilters(QImage& picture, const Filters& filters, double scale)
{
    if (filters.empty())
        return;

    const auto ratio = picture.devicePixelRatio();
    picture.setDevicePixelRatio(1);
    // Taken before anything is painted, so that no filter makes a shadow of another one's shadow.
    const auto shape = picture.convertToFormat(QImage::Format_Alpha8);
    QPainter painter(&picture);
    for (const auto& filter : filters) {
        if (filter.kind == Filter::Kind::Bevel) {
            drawBevel(painter, shape, filter, scale);
            continue;
        }
        // Set anew for each filter, as drawBevel() leaves its own mode behind. An outer filter
        // goes beneath what is there, so of several the first lies on top.
        painter.setCompositionMode(
            filter.inner ? QPainter::CompositionMode_SourceAtop : QPainter::CompositionMode_DestinationOver);
        drawShadow(painter, shape, filter, scale);
    }
    painter.end();
    picture.setDevicePixelRatio(ratio);
}

QImage shadowsOf(const QImage& picture, const Filters& filters, double scale)
{
    auto whole = picture;
    whole.setDevicePixelRatio(1);
    const auto shape = whole.convertToFormat(QImage::Format_Alpha8);
    QImage shadows(picture.size(), QImage::Format_ARGB32_Premultiplied);
    shadows.fill(Qt::transparent);
    QPainter painter(&shadows);
    for (const auto& filter : filters) {
        if (filter.kind == Filter::Kind::Bevel)
            continue;
        drawShadow(painter, shape, filter, scale);
        if (filter.inner) {
            // The rim also fills the surroundings of the shape, so the picture's alpha cuts them
            // away.
            painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
            painter.drawImage(0, 0, whole);
            painter.setCompositionMode(QPainter::CompositionMode_SourceOver);
        }
    }
    painter.end();
    shadows.setDevicePixelRatio(picture.devicePixelRatio());
    return shadows;
}

} // namespace runtime
