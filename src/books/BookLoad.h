#pragma once

#include "books/BookRows.h"
#include "books/Database.h"

#include <QFile>
#include <QSet>

#include <functional>

namespace books {

// One bulk load: writes the rows of a book. For a worker thread.
//
// It is one transaction, in which a row that fails costs only itself: it is reported, and kept for the
// next save when it is the user's. It goes into the file that was there when the load was made, never into
// that of the next book, which may have taken its place since.
class BookLoad {
public:
    struct Result {
        QString error; // why nothing was written; empty when all is well
        QStringList failures; // the rows left out
    };

    BookLoad(const QString& file, BookRows rows);

    Result run();

private:
    struct Table;

    void writeTypes();
    void writeResources();
    void writeLinks();
    void writeAssets();
    void writeVirtualClasses();

    // Calls `failed` with each row that can't be written.
    template <class Row, class Rows>
    void insert(const Table& table, const Rows& rows, std::function<void(const Row&)> failed);
    // Reports the row that has just failed. `saved` is what the user's file holds of it, if it is the user's.
    void leaveOut(const char* table, const runtime::Value& saved = {}, qint64 resource = 0);

    QFile _file;
    BookRows _rows;
    QString _now; // the date of rows without one
    Database _database;
    std::vector<const ResourceRow*> _resources; // the icons of the learning types come first
    QSet<qint64> _leftOut; // resources that could not be written
    Result _result;
};

} // namespace books
