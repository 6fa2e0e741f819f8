#pragma once

#include "books/BookRows.h"
#include "runtime/events/EventDispatcher.h"

namespace books {

// Loads the rows of a book into its fresh database, away from the interface thread.
//
// Sends COMPLETE once everything is written and the file is closed. A row that fails costs only itself:
// it is logged, and a row of the user is kept for the next save. When the file can't be written at all,
// ERROR comes instead, with the reason as info: nobody may save from such a database.
class JsonToDB : public runtime::EventDispatcher {
public:
    static constexpr auto COMPLETE = "complete";
    static constexpr auto ERROR = "error";

    void setDbFile(const QString& file) { _dbFile = file; } // a copy of the empty database
    void populateDB(BookRows rows); // returns at once

private:
    QString _dbFile;
};

} // namespace books
