#pragma once

namespace runtime::movies {

// Movies measure in twentieths of a pixel.
constexpr int TwipsPerPixel = 20;

} // namespace runtime::movies
