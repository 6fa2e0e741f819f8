#pragma once

#include "runtime/values/Value.h"

#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace books {

// A prepared statement. Values are bound to its question marks, never written into its text.
class Statement {
public:
    Statement(sqlite3* connection, const QString& sql); // invalid when the text can't be prepared

    bool isValid() const { return _statement != nullptr; }

    // Positions count from 1.
    void bind(int position, const runtime::Value& value);
    void bind(int position, const QString& text); // a text without a value (isNull) is an empty column
    void bind(int position, qint64 number);
    void bind(int position, double number);
    void bindNothing(int position);

    bool next(); // whether there is a row to read; then row() has it
    runtime::Value row(); // an object keyed by column name
    bool run(); // to its end; false when it fails
    void reset(); // ready for new values

    bool hasFailed() const { return _failed; }

private:
    struct Finalizer {
        void operator()(sqlite3_stmt* statement) const;
    };

    std::unique_ptr<sqlite3_stmt, Finalizer> _statement;
    std::vector<QString> _columns;
    bool _failed = false;
};

// One connection to a database file. Everything runs to its end before a call returns, so that no
// unfinished statement stands in the way of the other connections.
class Database {
public:
    using Values = std::vector<runtime::Value>;

    bool open(const QString& file); // made when it is missing; see errorText() when it fails
    void close();
    bool isOpen() const { return _connection != nullptr; }

    // The rows as a list, empty when nothing is found; none when the statement fails.
    std::optional<runtime::Value> query(const QString& sql, const Values& values = {});
    // How many rows it changed; none when it fails.
    std::optional<int> execute(const QString& sql, const Values& values = {});
    qint64 lastId() const; // of the row inserted last

    // Prepared at its first use and kept: for loops that bind by themselves.
    Statement& statement(const QString& sql);
    // A statement that fails inside a transaction undoes only itself, unless the file itself fails.
    bool isInTransaction() const;

    QString errorText() const;

private:
    struct Closer {
        void operator()(sqlite3* connection) const;
    };

    std::unique_ptr<sqlite3, Closer> _connection;
    std::unordered_map<QString, Statement> _statements;
    QString _openError;
};

} // namespace books
