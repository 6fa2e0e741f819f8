#pragma once

namespace runtime::movies {

// What a fill is, by the byte that it begins with.
enum FillKind {
    SolidFill = 0x00,
    LinearFill = 0x10,
    RadialFill = 0x12,
    FocalRadialFill = 0x13,
    TiledPicture = 0x40, // plus the two below
    ClippedPicture = 0x01,
    RoughPicture = 0x02,
};

constexpr double GradientReach = 16384; // a gradient fills a square that reaches so far from its middle

} // namespace runtime::movies
