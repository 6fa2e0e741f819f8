/*
 * Measures and applies the filters of a movie. The public functions go through the list, and
 * std::visit picks the overload for each kind, so a new kind needs its own marginsOf(), effortOf()
 * and apply(). Filters work on the same picture one after the other, which is why margins and
 * efforts add up.
 */
#include "MovieFilter.h"

#include "runtime/views/FilterPainter.h"

#include <QPainter>

#include <cmath>

namespace runtime::movies {
namespace {

QMarginsF marginsOf(const ShadowFilter& shadow)
{
    return filterMargins({ shadow.filter });
}

QMarginsF marginsOf(const BlurFilter& blur)
{
    // Each pass spreads by half the size and a pixel more: a size of 8 by 4, three times, reaches
    // 15 pixels sideways and 9 up and down.
    const auto reach = (blur.size / 2 + QSizeF(1, 1)) * blur.times;
    return { reach.width(), reach.height(), reach.width(), reach.height() };
}

QMarginsF marginsOf(const ColorFilter&)
{
    return {};
}

double effortOf(const ShadowFilter&)
{
    return 50;
}

double effortOf(const BlurFilter& blur)
{
    return 40 * blur.times;
}

double effortOf(const ColorFilter&)
{
    return 30;
}

void apply(const ShadowFilter& shadow, QImage& picture, qreal scale)
{
    using Seen = ShadowFilter::Seen;
    if (shadow.seen == Seen::Thing)
        return applyFilters(picture, { shadow.filter }, scale);

    auto alone = shadowsOf(picture, { shadow.filter }, scale);
    if (shadow.seen == Seen::ShadowAround) {
        QPainter painter(&alone);
        // Takes the shadow away where the thing is opaque, and in part where it is translucent.
        painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
        painter.drawImage(0, 0, picture);
    }
    picture = alone;
}

void apply(const BlurFilter& blur, QImage& picture, qreal scale)
{
    // The size is in pixels of the movie and grows with the scale; the number of passes does not.
    picture = blurred(std::move(picture), blur.size * scale, blur.times);
}

void apply(const ColorFilter& filter, QImage& picture, qreal)
{
    const auto changed = [&filter](QRgb pixel) {
        const std::array parts{ qRed(pixel), qGreen(pixel), qBlue(pixel), qAlpha(pixel) };
        std::array<int, ColorFilter::Parts> result;
        for (size_t i = 0; i < result.size(); ++i) {
            const auto& row = filter.rows[i];
            // The addend counts in steps of 0 to 255, as the colours do: a row of 0.5, 0, 0, 0 and
            // 20 turns a red of 200 into 120.
            float sum = row.back();
            for (size_t part = 0; part < parts.size(); ++part)
                sum += row[part] * float(parts[part]);
            result[i] = int(std::clamp(sum, 0.0f, 255.0f) + 0.5f);
        }
        return qRgba(result[0], result[1], result[2], result[3]);
    };
    // The rows apply to colours that are not multiplied by alpha, so the picture is converted
    // before and back afterwards.
    picture.convertTo(QImage::Format_ARGB32);
    for (int y = 0; y < picture.height(); ++y) {
        auto* line = reinterpret_cast<QRgb*>(picture.scanLine(y));
        std::transform(line, line + picture.width(), line, changed);
    }
    picture.convertTo(QImage::Format_ARGB32_Premultiplied);
}

} // namespace

QMarginsF marginsOf(const MovieFilters& filters)
{
    QMarginsF sum;
    for (const auto& filter : filters)
        sum += std::visit([](const auto& filter) { return marginsOf(filter); }, filter);
    return sum;
}

double effortOf(const MovieFilters& filters)
{
    double sum = 0;
    for (const auto& filter : filters)
        sum += std::visit([](const auto& filter) { return effortOf(filter); }, filter);
    return sum;
}

void apply(const MovieFilters& filters, QImage& picture, qreal scale)
{
    for (const auto& filter : filters)
        std::visit([&](const auto& filter) { apply(filter, picture, scale); }, filter);
}

} // namespace runtime::movies
