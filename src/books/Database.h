#pragma once

#include "runtime/values/Value.h"

#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace books {

// A prepared statement. Values are bound to its question marks, in their order, never written into its
// text.
class Statement {
public:
    Statement(sqlite3* connection, const QString& sql);

    void bind(const runtime::Value& value);
    void bind(const QString& text);
    void bind(qint64 number);
    void bind(double number);
    void bindNothing(); // an empty column

    bool next(); // whether there is a row to read
    runtime::Value row(); // an object keyed by column name
    bool run(); // to its end; false when it fails
    void reset(); // ready to be bound and run again

    bool hasFailed() const { return _failed; }

private:
    struct Finalizer {
        void operator()(sqlite3_stmt* statement) const;
    };

    runtime::Value column(int index);

    std::unique_ptr<sqlite3_stmt, Finalizer> _statement;
    std::vector<QString> _columns;
    int _bound = 0;
    bool _failed = false;
};

// One connection to a database file, for one thread at a time. Every call runs its statement to the end, so
// that none stands in the way of the other connections.
class Database {
public:
    using Values = std::vector<runtime::Value>;

    bool open(const QString& file); // made when it is missing; see errorText() when it fails
    void close();

    // The rows as a list, empty when nothing is found; none when the statement fails.
    std::optional<runtime::Value> query(const QString& sql, const Values& values = {});
    // How many rows it changed; none when it fails.
    std::optional<int> execute(const QString& sql, const Values& values = {});
    qint64 lastId() const; // of the row inserted last

    // Prepared at its first use, reset and kept: for loops that bind by themselves.
    Statement& statement(const QString& sql);
    bool runScript(const char* sql); // several statements without values

    // A statement that fails inside a transaction undoes only itself; when the file itself fails, the
    // transaction is over.
    bool isInTransaction() const;
    QString errorText() const; // never empty

private:
    static constexpr auto NotOpen = "no database is open";

    struct Closer {
        void operator()(sqlite3* connection) const;
    };

    Statement& bound(const QString& sql, const Values& values);

    std::unique_ptr<sqlite3, Closer> _connection;
    std::unordered_map<QString, Statement> _statements; // go before their connection
    QString _openError = NotOpen;
};

} // namespace books
