/*
 * Turns the body of a text tag into a Text figure.
 */
#pragma once

#include "runtime/movies/Dictionary.h"

namespace runtime::movies {

std::shared_ptr<const Text> readText(
    const Dictionary::Definition& definition, FontBook& fonts, Allowance& allowance);

} // namespace runtime::movies
