#pragma once

#include "runtime/movies/BitReader.h"
#include "runtime/views/Filter.h"

namespace runtime::movies {

// Those of the runtime: shadows, glows and bevels. The others are left out.
Filters readFilters(BitReader& reader);

} // namespace runtime::movies
