#pragma once

#include "runtime/values/Value.h"

namespace engine {

// Rows by the text under `key`, as one looks for them: capitals and accents count for little, and page 4
// comes before page 12.
void sortByTitle(std::vector<runtime::Value>& rows, const char* key = "title");

} // namespace engine
