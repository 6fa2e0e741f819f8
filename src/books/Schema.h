#pragma once

#include <QString>

namespace books {

class Database;

// The empty resource database, from which every opened book starts. Answers what went wrong; an empty
// text when all is well.
QString writeEmptyDatabase(const QString& file);

// Lets a loaded database take note of every change that isn't in the user's files yet, whoever makes it.
bool watchUserData(Database& database);

// Puts a fresh copy of `emptyDatabase` in place of `file`, without the journal that a crash may have
// left beside it. Answers what went wrong; the old file must then not be loaded into.
QString replaceDatabase(const QString& file, const QString& emptyDatabase);

} // namespace books
