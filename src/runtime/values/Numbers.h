#pragma once

#include <string_view>

namespace runtime {

// The number that a plain decimal text such as "-12.5e3" stands for; not-a-number when there is more
// or less in it than that. Independent of the language of the system, unlike strtod().
double decimalNumber(std::string_view text);

} // namespace runtime
