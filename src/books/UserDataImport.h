#pragma once

#include "books/BookBuilder.h"

namespace books {

// Adds what the user has made, in this book and in others, from the JSON files in the user's storage.
//
// A file that can't be read is set aside under another name, so that no later save writes over it.
// Answers what was found damaged, for the log. When a damaged file can't even be set aside, `error`
// says so: the book must then stay closed.
QStringList importUserData(BookBuilder& book, const QString& folder, QString& error);

} // namespace books
