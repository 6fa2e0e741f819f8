#pragma once

#include <QString>

namespace books {

class Database;

// Every user is this one in the database: it holds the data of one user at a time.
constexpr qint64 TheReader = 99;

// The empty resource database, from which every opened book starts. Answers what went wrong; an empty
// text when all is well.
QString writeEmptyDatabase(const QString& file);

// Lets a loaded database take note of every change that isn't in the user's files yet, whoever makes it. Part
// of the load: without this note the next opening would not look for such changes.
bool watchUserData(Database& database);

// Puts a fresh copy of `emptyDatabase` in place of `file`, without the journal that a crash may have
// left beside it. Answers what went wrong; the old file must then not be loaded into.
QString replaceDatabase(const QString& file, const QString& emptyDatabase);

} // namespace books
