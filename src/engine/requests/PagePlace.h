#pragma once

#include "runtime/values/Value.h"

namespace engine {

// Where the user dropped a button: `details` {x, y} in percent of the pages shown, `target` [{id, right}].
// Finds the page that lies there, puts its id under `pageKey` and the place on that page, as text, into
// `details`.
void placeOnPage(runtime::Value link, const char* pageKey);

} // namespace engine
