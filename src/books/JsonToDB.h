#pragma once

#include "books/BookRows.h"
#include "runtime/events/EventDispatcher.h"

namespace books {

// The bulk load: writes all rows of a book into a fresh database, away from the interface thread.
//
// Sends COMPLETE once everything is written and the file is closed. A row that fails costs only itself:
// it is logged, and a row of the user is kept for the next save. When the file can't be written at all,
// ERROR comes instead, with the reason as info: nobody may save from such a database.
class JsonToDB : public runtime::EventDispatcher {
public:
    static constexpr auto COMPLETE = "complete";
    static constexpr auto ERROR = "error";

    static constexpr int LIMIT = 400; // rows a statement
    static constexpr int ASSETS_LIMIT = 40; // the same for resources and the tables of the virtual classes

    void setDbFile(const QString& file) { _dbFile = file; } // a copy of the empty database
    void populateDB(BookRows rows); // returns at once

private:
    void finish(const QStringList& failures, const QString& error);

    QString _dbFile;
};

} // namespace books
