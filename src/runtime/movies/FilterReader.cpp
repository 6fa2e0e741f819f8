#include "FilterReader.h"

#include <cmath>

namespace runtime::movies {
namespace {

constexpr qreal Farthest = 128; // pixels; beyond, nobody sees what casts the shadow

enum Kind { Shadow, Blur, Glow, Bevel, GradientGlow, Convolution, ColorMatrix, GradientBevel };

// The runtime blurs three times over; a movie says how often.
void readPasses(BitReader& reader, Filter& filter, int width)
{
    const auto passes = int(reader.bits(width));
    filter.blur *= std::sqrt(std::clamp(passes, 1, 15) / 3.0);
}

void readBlur(BitReader& reader, Filter& filter)
{
    const qreal across = reader.fixed();
    filter.blur = std::clamp((across + reader.fixed()) / 2, 0.0, Farthest);
}

void readOffset(BitReader& reader, Filter& filter)
{
    filter.angle = reader.fixed() * 180 / M_PI;
    filter.distance = std::clamp(reader.fixed(), -Farthest, Farthest);
}

Filter readShadow(BitReader& reader, bool isGlow, Seen& seen)
{
    Filter filter{ .kind = isGlow ? Filter::Kind::Glow : Filter::Kind::Shadow };
    filter.color = reader.color(true);
    readBlur(reader, filter);
    if (!isGlow)
        readOffset(reader, filter);
    filter.strength = reader.fixed8();
    filter.inner = reader.flag();
    const bool isCutOut = reader.flag(), showsThing = reader.flag();
    if (isCutOut)
        seen = filter.inner ? Seen::Shadows : Seen::ShadowsAround;
    else if (!showsThing)
        seen = Seen::Shadows;
    readPasses(reader, filter, 5);
    return filter;
}

Filter readBevel(BitReader& reader)
{
    Filter filter{ .kind = Filter::Kind::Bevel };
    reader.color(true); // the bright side
    filter.color = reader.color(true);
    readBlur(reader, filter);
    readOffset(reader, filter);
    filter.strength = reader.fixed8();
    reader.bits(4);
    readPasses(reader, filter, 4);
    return filter;
}

void skip(BitReader& reader, int kind)
{
    if (kind == Blur) {
        reader.skip(9);
    } else if (kind == ColorMatrix) {
        reader.skip(20 * 4);
    } else if (kind == Convolution) {
        const int columns = reader.u8(), rows = reader.u8();
        reader.skip(8 + 4 * columns * rows + 5);
    } else {
        reader.skip(5 * reader.u8() + 19); // colours with their places, then the numbers of a bevel
    }
}

} // namespace

MovieFilters readFilters(BitReader& reader)
{
    MovieFilters filters;
    for (int i = reader.u8(); i > 0 && !reader.isFailed(); --i) {
        const int kind = reader.u8();
        if (kind == Shadow || kind == Glow)
            filters.list.push_back(readShadow(reader, kind == Glow, filters.seen));
        else if (kind == Bevel)
            filters.list.push_back(readBevel(reader));
        else
            skip(reader, kind);
    }
    return filters;
}

} // namespace runtime::movies
