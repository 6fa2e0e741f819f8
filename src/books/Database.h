#pragma once

#include "runtime/values/Value.h"

#include <chrono>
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

    bool isPrepared() const { return _statement != nullptr; }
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
// that none stands in the way of the other connections. Statements may call searchable(), see TitleMarkup.h.
class Database {
public:
    using Values = std::vector<runtime::Value>;

    // Made when it is missing; see errorText() when it fails. `patience` is for another connection that holds
    // the file.
    bool open(const QString& file, std::chrono::milliseconds patience = std::chrono::seconds(2));
    void close();

    // The rows as a list, empty when nothing is found; none when the statement fails.
    std::optional<runtime::Value> query(const QString& sql, const Values& values = {});
    // How many rows it changed; none when it fails.
    [[nodiscard]] std::optional<int> execute(const QString& sql, const Values& values = {});
    qint64 lastId() const; // of the row inserted last

    // Prepared at its first use, reset and kept: for loops that bind by themselves.
    Statement& statement(const QString& sql);
    bool runScript(const char* sql); // several statements without values

    enum class Fault { Row, Busy, NoRoom, Damaged };
    Fault fault() const; // of the last failure
    // Whether a transaction goes on after it: a statement that fails because of its row undoes only itself.
    bool canDoWithoutRow() const { return isInTransaction() && fault() == Fault::Row; }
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
    Fault _openFault = Fault::Damaged;
};

// Changes that are made together or not at all: once one has failed, the others are not tried.
class Transaction {
public:
    explicit Transaction(Database& database);
    ~Transaction(); // undoes what isn't committed

    int execute(const QString& sql, const Database::Values& values = {}); // how many rows it changed
    // The same for a row that the others can do without: only a file that fails ends the transaction.
    void executeIfSound(const QString& sql, const Database::Values& values);

    bool commit();

private:
    Database& _database;
    bool _goesOn;
};

} // namespace books
