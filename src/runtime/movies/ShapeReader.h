#pragma once

#include "runtime/movies/Dictionary.h"
#include "runtime/movies/Shape.h"

namespace runtime::movies {

std::shared_ptr<const Shape> readShape(const Dictionary::Definition& definition, Dictionary& dictionary);

// A shape on its way from one form to another; the ratio says how far it has come.
std::shared_ptr<const Shape> readMorph(
    const Dictionary::Definition& definition, Dictionary& dictionary, qreal ratio);

} // namespace runtime::movies
