#pragma once

#include "runtime/movies/Dictionary.h"
#include "runtime/movies/DisplayList.h"

namespace runtime::movies {

// What a button shows while nothing touches it. Old ones have their colour changes apart.
DisplayList readButton(const Dictionary::Definition& definition, QByteArrayView colors, Allowance& allowance);

} // namespace runtime::movies
