/*
 * Wraps one SQLite connection with its prepared statements and transactions. A query fetches its
 * statement by the SQL text, binds the values in order, steps to the end and resets, so that
 * neither a lock nor a bound value stays behind. A failure comes back as an empty optional or
 * false; its reason is read from the connection afterwards and has to be asked for before the next
 * call replaces it. A transaction remembers the first failure that matters and skips what follows.
 */
#include "books/Database.h"

#include "books/TitleMarkup.h"
#include "runtime/values/Json.h"

#include <sqlite3.h>

#include <cmath>

namespace books {

using runtime::Value;

namespace {

// Lists of ids give a statement of its own for each length; these many texts are kept before all go.
constexpr size_t KeptStatements = 100;

// What the user makes is soon in files of its own: until then it has to outlive the end of the
// application, which the journal sees to, but no power cut.
constexpr auto Settings = "PRAGMA synchronous = OFF";

Database::Fault faultOf(int code)
{
    using enum Database::Fault;
    constexpr int Kind = 0xFF; // the rest says more
    switch (code) {
    // These are special cases of SQLITE_IOERR and have to be picked out before the mask:
    // SQLITE_IOERR_READ is 266, and 266 & 0xFF is 10, SQLITE_IOERR itself, which would make it
    // NoRoom.
    case SQLITE_IOERR_READ:
    case SQLITE_IOERR_SHORT_READ:
    case SQLITE_IOERR_CORRUPTFS:
        return Damaged;
    }
    switch (code & Kind) {
    case SQLITE_CONSTRAINT:
    case SQLITE_MISMATCH:
    case SQLITE_TOOBIG:
        return Row;
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
        return Busy;
    case SQLITE_FULL:
    case SQLITE_IOERR:
    case SQLITE_NOMEM:
        return NoRoom;
    // Takes in SQLITE_CORRUPT and SQLITE_NOTADB, but also the plain SQLITE_ERROR of a statement
    // that can't be prepared.
    default:
        return Damaged;
    }
}

bool isWhole(double number)
{
    // Up to this size each whole number has a double of its own, so turning it into a qint64 loses
    // nothing. NaN fails the first comparison below, infinity the second.
    constexpr double mostExact = 9007199254740992; // 2 to the power of 53
    return std::trunc(number) == number && std::abs(number) <= mostExact;
}

QString textOf(sqlite3_value* value)
{
    // The text is asked for before its length: this call may convert the value, and the length is
    // then that of the UTF-8.
    const auto* text = reinterpret_cast<const char*>(sqlite3_value_text(value));
    return QString::fromUtf8(text, sqlite3_value_bytes(value));
}

void answerSearchable(sqlite3_context* context, int, sqlite3_value** texts)
{
    if (sqlite3_value_type(texts[0]) == SQLITE_NULL)
        return; // null, too
    const auto text = searchable(textOf(texts[0])).toUtf8();
    // SQLITE_TRANSIENT makes SQLite copy the bytes, which are gone when this function returns.
    sqlite3_result_text(context, text.constData(), int(text.size()), SQLITE_TRANSIENT);
}

} // namespace

void Statement::Finalizer::operator()(sqlite3_stmt* statement) const
{
    sqlite3_finalize(statement);
}

Statement::Statement(sqlite3* connection, const QString& sql)
{
    const auto text = sql.toUtf8();
    sqlite3_stmt* statement = nullptr;
    const auto flags = SQLITE_PREPARE_PERSISTENT;
    // On failure the statement stays null and has no columns; isPrepared() tells, and next()
    // fails. Only the first statement in the text is compiled.
    sqlite3_prepare_v3(connection, text, int(text.size()), flags, &statement, nullptr);
    _statement.reset(statement);
    for (int i = 0; i < sqlite3_column_count(statement); ++i)
        _columns.push_back(QString::fromUtf8(sqlite3_column_name(statement, i)));
}

void Statement::bind(const Value& value)
{
    // Each branch uses up exactly one question mark, null included, or the values after it would
    // land one place too early. What has no column type of its own goes in as JSON text.
    switch (value.type()) {
    case Value::Type::Undefined:
    case Value::Type::Null:
        return bindNothing();
    case Value::Type::Boolean:
    case Value::Type::Number:
        return bind(value.toNumber());
    case Value::Type::Bytes: {
        const auto bytes = value.toBytes();
        sqlite3_bind_blob64(
            _statement.get(), ++_bound, bytes.constData(), quint64(bytes.size()), SQLITE_TRANSIENT);
        return;
    }
    case Value::Type::Text:
        return bind(value.toText());
    default:
        return bind(runtime::json::write(value));
    }
}

void Statement::bind(const QString& text)
{
    const auto utf8 = text.toUtf8();
    sqlite3_bind_text64(
        _statement.get(), ++_bound, utf8.constData(), quint64(utf8.size()), SQLITE_TRANSIENT, SQLITE_UTF8);
}

void Statement::bind(qint64 number)
{
    sqlite3_bind_int64(_statement.get(), ++_bound, number);
}

void Statement::bind(double number)
{
    // A text column would turn 3.0 into "3.0".
    if (isWhole(number))
        bind(qint64(number));
    else
        sqlite3_bind_double(_statement.get(), ++_bound, number);
}

void Statement::bindNothing()
{
    sqlite3_bind_null(_statement.get(), ++_bound);
}

bool Statement::next()
{
    // A statement that was never prepared counts as failed. The end and an error both give false;
    // hasFailed() tells them apart.
    const int answer = _statement ? sqlite3_step(_statement.get()) : SQLITE_ERROR;
    _failed = answer != SQLITE_ROW && answer != SQLITE_DONE;
    return answer == SQLITE_ROW;
}

Value Statement::row()
{
    auto row = Value::object();
    for (size_t i = 0; i < _columns.size(); ++i)
        row.set(_columns[i], column(int(i)));
    return row;
}

Value Statement::column(int index)
{
    auto* statement = _statement.get();
    switch (sqlite3_column_type(statement, index)) {
    case SQLITE_INTEGER:
        return sqlite3_column_int64(statement, index);
    case SQLITE_FLOAT:
        return sqlite3_column_double(statement, index);
    case SQLITE_TEXT: {
        // SQLite's pointer holds only until the next step or reset, so the text is copied at once,
        // as are the bytes of a blob.
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, index));
        return QString::fromUtf8(text, sqlite3_column_bytes(statement, index));
    }
    case SQLITE_BLOB: {
        const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, index));
        return QByteArray(bytes, sqlite3_column_bytes(statement, index));
    }
    default:
        return nullptr;
    }
}

bool Statement::run()
{
    while (next()) { }
    return !_failed;
}

void Statement::reset()
{
    if (!_statement)
        return;
    // This leaves the bindings in place, so they are cleared separately: a question mark left
    // unbound next time is then null, not the old value.
    sqlite3_reset(_statement.get());
    sqlite3_clear_bindings(_statement.get());
    _bound = 0;
}

void Database::Closer::operator()(sqlite3* connection) const
{
    // Where sqlite3_close would refuse while statements are left, this puts off the end until the
    // last is finalized.
    sqlite3_close_v2(connection);
}

bool Database::open(const QString& file, std::chrono::milliseconds patience)
{
    close();
    sqlite3* connection = nullptr;
    const auto flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    const bool isOpened = sqlite3_open_v2(file.toUtf8(), &connection, flags, nullptr) == SQLITE_OK;
    // A failed open usually leaves a connection too, which must be closed and holds the error
    // text.
    _connection.reset(connection);
    sqlite3_busy_timeout(connection, int(patience.count()));
    sqlite3_create_function(connection, "searchable", 1, SQLITE_UTF8 | SQLITE_DETERMINISTIC, nullptr,
        answerSearchable, nullptr, nullptr);
    // The file is read only now, and may turn out to be no database.
    if (isOpened && runScript(Settings))
        return true;
    // Saved before the connection goes: afterwards errorText() and fault() have only these to
    // answer with.
    _openError = errorText();
    _openFault = fault();
    _connection.reset();
    return false;
}

void Database::close()
{
    _statements.clear();
    _connection.reset();
    _openError = NotOpen;
    _openFault = Fault::Damaged;
}

std::optional<Value> Database::query(const QString& sql, const Values& values)
{
    auto& statement = bound(sql, values);
    auto rows = Value::list();
    while (statement.next())
        rows.append(statement.row());
    const bool hasFailed = statement.hasFailed();
    statement.reset();
    // Rows read before a failure are dropped, since part of a list could pass for the whole.
    return hasFailed ? std::nullopt : std::optional(rows);
}

std::optional<int> Database::execute(const QString& sql, const Values& values)
{
    auto& statement = bound(sql, values);
    // SQLite counts for INSERT, UPDATE and DELETE only; after another kind of statement this is
    // still the number from before.
    const auto changed = statement.run() ? std::optional(sqlite3_changes(_connection.get())) : std::nullopt;
    statement.reset();
    return changed;
}

qint64 Database::lastId() const
{
    return sqlite3_last_insert_rowid(_connection.get());
}

Statement& Database::statement(const QString& sql)
{
    const auto known = _statements.find(sql);
    // A text that couldn't be prepared is tried again, as its table may exist by now.
    if (known != _statements.end() && known->second.isPrepared()) {
        known->second.reset();
        return known->second;
    }
    // This ends references that earlier calls returned, so a loop that holds one must not run many
    // other texts meanwhile.
    if (_statements.size() >= KeptStatements)
        _statements.clear();
    return _statements.insert_or_assign(sql, Statement(_connection.get(), sql)).first->second;
}

Statement& Database::bound(const QString& sql, const Values& values)
{
    auto& statement = this->statement(sql);
    for (const auto& value : values)
        statement.bind(value);
    return statement;
}

bool Database::runScript(const char* sql)
{
    return sqlite3_exec(_connection.get(), sql, nullptr, nullptr, nullptr) == SQLITE_OK;
}

Database::Fault Database::fault() const
{
    return _connection ? faultOf(sqlite3_extended_errcode(_connection.get())) : _openFault;
}

bool Database::isInTransaction() const
{
    // Asked of SQLite rather than remembered, because some errors, such as a full disk, can make
    // it roll back by itself.
    return _connection && sqlite3_get_autocommit(_connection.get()) == 0;
}

QString Database::errorText() const
{
    return _connection ? QString::fromUtf8(sqlite3_errmsg(_connection.get())) : _openError;
}

// IMMEDIATE takes the write lock at once, so another writer shows up here and not halfway through.
// If that fails, no change is tried and commit() returns false.
Transaction::Transaction(Database& database)
    : _database(database)
    , _goesOn(database.runScript("BEGIN IMMEDIATE"))
{
}

Transaction::~Transaction()
{
    if (_database.isInTransaction())
        _database.runScript("ROLLBACK");
}

// 0 means either that no row matched or that it failed; commit() tells in the end.
int Transaction::execute(const QString& sql, const Database::Values& values)
{
    const auto changed = _goesOn ? _database.execute(sql, values) : std::nullopt;
    _goesOn = changed.has_value();
    return changed.value_or(0);
}

// A duplicate key, for example, is a Row fault and the transaction goes on; a full disk is NoRoom
// and ends it.
void Transaction::executeIfSound(const QString& sql, const Database::Values& values)
{
    if (_goesOn && !_database.execute(sql, values))
        _goesOn = _database.canDoWithoutRow();
}

bool Transaction::commit()
{
    // If COMMIT itself fails and the transaction is still open, the destructor rolls it back.
    return _goesOn && _database.runScript("COMMIT");
}

} // namespace books
