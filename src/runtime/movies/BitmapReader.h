#pragma once

#include "runtime/movies/Dictionary.h"

namespace runtime::movies {

// Null when it is damaged or unreasonably large. Old photographs share the tables of their movie.
BitmapPtr readBitmap(const Dictionary::Definition& definition, QByteArrayView jpegTables);

} // namespace runtime::movies
