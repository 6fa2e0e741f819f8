#pragma once

#include "books/Database.h"
#include "runtime/events/Owner.h"

namespace books {

// Writes everything that the user has made, in whatever book, into "res.json", "links.json" and
// "v_classes.json". They are all that lasts: the database is made anew for every book that is opened.
//
// Answers what went wrong, an empty text when all is well. Everything is read before anything is written.
QString saveUserFiles(Database& database, qint64 user, const QString& folder);

// The same, but a worker writes: nobody waits for the disk. Once the owner is gone, `done` isn't called, and
// nothing is written over what a later save has written.
void saveUserFiles(const runtime::Owner& owner, Database& database, qint64 user, const QString& folder,
    const std::function<void(const QString& error)>& done);

// Why the last reader's database could not give what it holds.
struct Unsaved {
    Database::Fault fault;
    QString reason; // for the log
};

// Saves what the files still lack, because the application was ended or the disk was full. A book that was
// left while it opened may still hold the database: `patience` is for that.
std::optional<Unsaved> saveForgottenWork(
    const QString& database, const QString& folder, std::chrono::milliseconds patience);

// Writes those of the files that are missing, as the last reader's database has them.
std::optional<Unsaved> restoreUserFiles(
    const QString& database, const QString& folder, std::chrono::milliseconds patience);

} // namespace books
