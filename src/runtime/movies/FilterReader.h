#pragma once

#include "runtime/movies/BitReader.h"
#include "runtime/views/Filter.h"

namespace runtime::movies {

// What filters leave to see: the thing itself as well, or only its shadows, which may be cut out beneath it.
enum class Seen { Thing, Shadows, ShadowsAround };

struct MovieFilters {
    Filters list;
    Seen seen = Seen::Thing;
};

// Those of the runtime: shadows, glows and bevels. The others are left out.
MovieFilters readFilters(BitReader& reader);

} // namespace runtime::movies
