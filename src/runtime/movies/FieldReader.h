#pragma once

#include "runtime/movies/Dictionary.h"

namespace runtime::movies {

// An editable text, as it is before anybody edits it.
FigurePtr readField(const Dictionary::Definition& definition, FontBook& fonts, Allowance& allowance);

} // namespace runtime::movies
