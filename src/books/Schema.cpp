/*
 * Makes the empty resource database, puts a copy of it in the place of an old one, and lets a
 * loaded one note changes. writeEmptyDatabase() runs the script that creates the tables and
 * indexes, and replaceDatabase() copies the file it is given over the one in use. watchUserData()
 * comes after loading, because its triggers can't tell the inserts of a load from the work of the
 * user. The triggers and the save share the one row of the table session, whose is_saved is 1 when
 * the files have everything and 0 when they don't.
 */
#include "books/Schema.h"

#include "books/Database.h"

#include <QFile>

namespace books {

namespace {

// Dates are texts, see DBUtil. The ids of resources and links are never given twice: what belongs to them
// may outlive them, and must not turn up at the next one.
constexpr auto Schema = R"(
    CREATE TABLE resources (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        resource_code TEXT,
        title TEXT,
        description TEXT,
        content TEXT,
        value NUMERIC,
        user_id INTEGER,
        resource_type_id INTEGER,
        learning_type_id INTEGER,
        created_at TEXT,
        updated_at TEXT
    );
    CREATE TABLE assets (
        id INTEGER PRIMARY KEY,
        filename TEXT,
        use TEXT,
        resource_id INTEGER,
        created_at TEXT,
        updated_at TEXT,
        md5 TEXT,
        compression TEXT,
        local_file INTEGER
    );
    CREATE TABLE links (
        id INTEGER PRIMARY KEY AUTOINCREMENT,
        user_id INTEGER,
        details TEXT,
        book_id INTEGER,
        resource_id INTEGER,
        target_id INTEGER,
        "order" NUMERIC,
        created_at TEXT,
        updated_at TEXT
    );
    CREATE TABLE learning_types (
        id INTEGER PRIMARY KEY,
        name TEXT,
        learning_type_code TEXT,
        resource_id INTEGER,
        created_at TEXT,
        updated_at TEXT
    );
    CREATE TABLE resource_types (
        id INTEGER PRIMARY KEY,
        name TEXT,
        resource_type_code TEXT,
        created_at TEXT,
        updated_at TEXT
    );
    CREATE TABLE resources_assigned (
        resource_code TEXT PRIMARY KEY ON CONFLICT REPLACE -- the server's list may name one twice
    );
    CREATE TABLE resources_results (
        resource_code TEXT PRIMARY KEY,
        content TEXT,
        updated_at TEXT,
        posted_at TEXT
    );

    -- A link of the user whose ends belong to another book: the codes by which the user's file names
    -- them, for the next save.
    CREATE TABLE foreign_links (
        link_id INTEGER PRIMARY KEY,
        resource_code TEXT,
        target_code TEXT
    );
    -- Rows of the user that could not be loaded, as JSON, also for the next save.
    CREATE TABLE unloaded_rows (
        table_name TEXT,
        resource_id INTEGER, -- whose asset it is
        row TEXT
    );
    -- Who works with the database, and whether the user's files have all of that work.
    CREATE TABLE session (
        user_id INTEGER PRIMARY KEY,
        is_saved INTEGER -- 2: a save is under way
    );

    -- What turning a page asks for has to cost the same in a large book.
    CREATE INDEX links_by_target ON links (target_id);
    CREATE INDEX links_by_resource ON links (resource_id);
    CREATE INDEX assets_by_resource ON assets (resource_id);
    CREATE INDEX resources_by_type ON resources (resource_type_id);
)";

// SQLite would play what it finds there back into the new file.
bool removeJournals(const QString& file)
{
    // The files that SQLite keeps beside a database, named after it. One that isn't there is no
    // failure; one that can't be removed is.
    for (const auto* ending : { "-journal", "-wal", "-shm" }) {
        const auto journal = file + QLatin1String(ending);
        if (QFile::exists(journal) && !QFile::remove(journal))
            return false;
    }
    return true;
}

} // namespace

QString writeEmptyDatabase(const QString& file)
{
    // The script creates its tables without asking whether they exist, so it would fail on a file
    // that already has them.
    QFile::remove(file);
    Database database;
    if (database.open(file) && database.runScript(Schema))
        return {};
    return database.errorText();
}

bool watchUserData(Database& database)
{
    // Starts at 1, because what has just been loaded is what the files hold.
    auto script = QString("INSERT INTO session (user_id, is_saved) VALUES (%1, 1);").arg(TheReader);
    for (const auto* table : { "resources", "assets", "links", "resources_assigned", "resources_results" }) {
        // Makes a trigger for each pair of table and change, fifteen in all, with names such as
        // links_UPDATE. The condition leaves the row alone once it is 0, so a long run of changes
        // writes it once. A 2 is set to 0 as well, so a change made during a save is not taken for
        // saved. Being part of the database, the triggers also fire for statements run from
        // elsewhere.
        for (const auto* change : { "INSERT", "UPDATE", "DELETE" })
            script += QStringLiteral("CREATE TRIGGER %1_%2 AFTER %2 ON %1 BEGIN"
                                     " UPDATE session SET is_saved = 0 WHERE is_saved; END;")
                          .arg(table, change);
    }
    // The script holds nothing but ASCII, so Latin-1 loses nothing.
    return database.runScript(script.toLatin1());
}

QString replaceDatabase(const QString& file, const QString& emptyDatabase)
{
    // Done before the old database is touched: when a journal can't be removed, that file is still
    // there.
    if (!removeJournals(file))
        return QStringLiteral("the journal of an earlier crash can't be removed");
    // QFile::copy() doesn't overwrite, so the old file has to be gone before the copy.
    if (QFile::exists(file) && !QFile::remove(file))
        return QStringLiteral("the old database can't be removed");

    QFile original(emptyDatabase);
    // The original may be read-only, and its copy with it.
    if (original.copy(file) && QFile::setPermissions(file, QFile::ReadOwner | QFile::WriteOwner))
        return {};
    // Also takes away a copy that was made but could not be made writable, so that nobody loads
    // into it.
    QFile::remove(file);
    return original.errorString();
}

} // namespace books
