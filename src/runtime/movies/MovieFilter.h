#pragma once

#include "runtime/views/Filter.h"

#include <QImage>
#include <QMarginsF>

#include <array>
#include <variant>

namespace runtime::movies {

// One of the runtime's: a shadow, a glow or a bevel. It may leave nothing to see but the shadow, or only
// what of it lies beside the thing.
struct ShadowFilter {
    enum class Seen { Thing, Shadow, ShadowAround };

    Filter filter;
    Seen seen = Seen::Thing;
};

struct BlurFilter {
    QSizeF size; // pixels, each time
    int times = 1;
};

// Each part of the new colour: so much of each old part, and an addend.
struct ColorFilter {
    static constexpr size_t Parts = 4; // red, green, blue, alpha

    std::array<std::array<float, Parts + 1>, Parts> rows{};
};

// What a movie does to the picture of a thing. Each filter changes what the one before has left.
using MovieFilter = std::variant<ShadowFilter, BlurFilter, ColorFilter>;
using MovieFilters = std::vector<MovieFilter>;

QMarginsF marginsOf(const MovieFilters& filters); // how far they reach beyond the thing, in pixels
double effortOf(const MovieFilters& filters); // nanoseconds a pixel
void apply(const MovieFilters& filters, QImage& picture, qreal scale);

} // namespace runtime::movies
