#pragma once

#include "books/BookBuilder.h"

namespace books {

// Turns "XML/links.xml" into the links that place resources on pages. The file names both by their codes.
// Answers how many links name one that isn't there; none when the file is damaged: nothing is added then.
std::optional<int> importLinks(BookBuilder& book, const QByteArray& xml);

} // namespace books
