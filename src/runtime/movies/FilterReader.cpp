/*
 * Reads a list of filters from a movie's bits and turns them into the shadow, blur and colour
 * filters that the runtime can draw. The reader's position is the only state that the functions
 * share: each must consume exactly the bytes of its filter, also of values it doesn't use, or the
 * next kind would be read from the wrong place. Lengths are kept within limits, and pass counts
 * are converted into blur widths.
 */
#include "FilterReader.h"

#include <cmath>

namespace runtime::movies {
namespace {

constexpr qreal Farthest = 128; // pixels; beyond, nobody sees what casts the shadow
constexpr int UsualTimes = 3; // which look like any more

// The values are those stored in the movie, so the order here must not change.
enum Kind { Shadow, Blur, Glow, Bevel, GradientGlow, Convolution, ColorMatrix, GradientBevel };

qreal readLength(BitReader& reader)
{
    return std::clamp(reader.fixed(), 0.0, Farthest);
}

int readTimes(BitReader& reader, int width)
{
    // A count of zero is taken as one, which also keeps the blur from being scaled down to
    // nothing.
    return std::max(1, int(reader.bits(width)));
}

// The runtime blurs shadows three times over; a movie says how often.
void readPasses(BitReader& reader, Filter& filter, int width)
{
    // The spread of repeated blurs grows with the square root of their number. Twelve passes look
    // like three that are twice as wide, and a single one like three at about 0.58 of the width.
    filter.blur *= std::sqrt(qreal(readTimes(reader, width)) / UsualTimes);
    filter.blur = std::min(filter.blur, Farthest);
}

void readBlur(BitReader& reader, Filter& filter)
{
    const qreal across = readLength(reader);
    // A shadow has one blur for both directions, so it gets the mean: 4 across and 8 down give 6.
    filter.blur = (across + readLength(reader)) / 2;
}

void readOffset(BitReader& reader, Filter& filter)
{
    // The movie stores radians, and the filter takes degrees.
    filter.angle = reader.fixed() * 180 / M_PI;
    filter.distance = std::clamp(reader.fixed(), -Farthest, Farthest);
}

ShadowFilter readShadow(BitReader& reader, bool isGlow)
{
    using Seen = ShadowFilter::Seen;
    Filter filter{ .kind = isGlow ? Filter::Kind::Glow : Filter::Kind::Shadow };
    filter.color = reader.color(true);
    readBlur(reader, filter);
    // A glow has no angle and distance in the data, so reading them would shift all that follows.
    if (!isGlow)
        readOffset(reader, filter);
    filter.strength = reader.fixed8();
    filter.inner = reader.flag();
    const bool isCutOut = reader.flag(), showsThing = reader.flag();
    // Three flags and these five bits fill one byte, so the next filter begins at a whole byte
    // without an align().
    readPasses(reader, filter, 5);
    if (isCutOut)
        return { filter, filter.inner ? Seen::Shadow : Seen::ShadowAround };
    return { filter, showsThing ? Seen::Thing : Seen::Shadow };
}

ShadowFilter readBevel(BitReader& reader)
{
    Filter filter{ .kind = Filter::Kind::Bevel };
    reader.color(true); // the bright side
    filter.color = reader.color(true);
    readBlur(reader, filter);
    readOffset(reader, filter);
    filter.strength = reader.fixed8();
    reader.bits(4);
    readPasses(reader, filter, 4);
    return { filter };
}

BlurFilter readBlurFilter(BitReader& reader)
{
    const qreal across = readLength(reader), down = readLength(reader);
    const int times = readTimes(reader, 5);
    reader.align();
    const int most = std::min(times, UsualTimes);
    // Passes beyond three are replaced by width: twelve become three with the size doubled. Up to
    // three the factor is 1.
    return { QSizeF(across, down) * std::sqrt(qreal(times) / most), most };
}

ColorFilter readColorFilter(BitReader& reader)
{
    constexpr qreal Most = 1e6;
    ColorFilter filter;
    for (auto& row : filter.rows) {
        // The limit keeps the values well within the range of a float.
        for (auto& part : row)
            part = float(std::clamp(reader.real(), -Most, Most));
    }
    return filter;
}

void skip(BitReader& reader, int kind)
{
    if (kind == Convolution) {
        const int columns = reader.u8(), rows = reader.u8();
        // After the two counts come 8 bytes, 4 for each cell and 5 more: 49 for a matrix of three
        // by three.
        reader.skip(8 + 4 * columns * rows + 5);
    } else {
        reader.skip(5 * reader.u8() + 19); // colours with their places, then the numbers of a bevel
    }
}

} // namespace

MovieFilters readFilters(BitReader& reader)
{
    MovieFilters filters;
    // The count comes from the movie, so the loop also ends once the reader has run out of data.
    for (int i = reader.u8(); i > 0 && !reader.isFailed(); --i) {
        const int kind = reader.u8();
        if (kind == Shadow || kind == Glow)
            filters.push_back(readShadow(reader, kind == Glow));
        else if (kind == Bevel)
            filters.push_back(readBevel(reader));
        else if (kind == Blur)
            filters.push_back(readBlurFilter(reader));
        else if (kind == ColorMatrix)
            filters.push_back(readColorFilter(reader));
        else
            skip(reader, kind);
    }
    return filters;
}

} // namespace runtime::movies
