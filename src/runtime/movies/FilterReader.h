#pragma once

#include "runtime/movies/BitReader.h"
#include "runtime/movies/MovieFilter.h"

namespace runtime::movies {

// Gradient glows and bevels and convolutions are left out.
MovieFilters readFilters(BitReader& reader);

} // namespace runtime::movies
