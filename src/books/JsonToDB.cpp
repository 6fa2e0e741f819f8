/*
 * Loads a book's rows into the database file on a worker and reports the end as a COMPLETE or
 * ERROR event.
 */
#include "books/JsonToDB.h"

#include "books/BookLoad.h"
#include "books/Logger.h"
#include "runtime/events/Background.h"

namespace books {

void JsonToDB::populateDB(BookRows rows)
{
    const auto load = std::make_shared<BookLoad>(_dbFile, std::move(rows));
    runtime::inBackground(
        *this, [load] { return load->run(); },
        [this](const BookLoad::Result& result) {
            // These are only logged: the load still counts as complete unless the result carries
            // an error.
            for (const auto& failure : result.failures)
                Logger::getInstance().log("[JsonToDB]", failure);
            if (result.error.isEmpty())
                dispatch(COMPLETE);
            else
                dispatch(ERROR, result.error);
        },
        [this] { dispatch(ERROR, "an exception ended the load"); });
}

} // namespace books
