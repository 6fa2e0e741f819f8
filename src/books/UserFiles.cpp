#include "books/UserFiles.h"

#include "runtime/events/Background.h"
#include "runtime/system/Files.h"
#include "runtime/values/Json.h"

#include <QDir>
#include <QHash>

#include <mutex>

namespace books {

using runtime::Value;

namespace {

constexpr auto Resources = "SELECT * FROM resources WHERE user_id = ? ORDER BY id";
constexpr auto Assets = "SELECT assets.* FROM assets JOIN resources ON resources.id = assets.resource_id"
                        " WHERE resources.user_id = ? ORDER BY assets.id";

// Ids are different at every opening, so the files name resources by their codes. Where a link has no
// resource because this one belongs to another book, it keeps the code with which it came.
constexpr auto Links = R"(
    SELECT links.id, links.user_id, links.details, links.book_id,
        CASE WHEN ifnull(links.resource_id, 0) = 0 THEN nullif(foreign_links.resource_code, '')
            ELSE placed.resource_code END AS resource_id,
        CASE WHEN ifnull(links.target_id, 0) = 0 THEN nullif(foreign_links.target_code, '')
            ELSE target.resource_code END AS target_id,
        links."order", links.created_at, links.updated_at
    FROM links
    LEFT JOIN resources AS placed ON placed.id = links.resource_id
    LEFT JOIN resources AS target ON target.id = links.target_id
    LEFT JOIN foreign_links ON foreign_links.link_id = links.id
    WHERE links.user_id = ?
    ORDER BY links.id)";

// What changes in between remains to be saved.
constexpr auto BeginSave = "UPDATE session SET is_saved = 2 WHERE user_id = ?";
constexpr auto EndSave = "UPDATE session SET is_saved = 1 WHERE user_id = ? AND is_saved = 2";

Value parsed(const Value& row)
{
    return runtime::json::parse(row.toText()).value_or(nullptr);
}

// What the files are to hold. Any thread may write them.
struct Contents {
    enum class Which { All, Missing };

    // The database has to be on the disk before the files are: after a power cut an older one, or one that a
    // lost journal made older, would count as what they lack.
    QString write(const QFile& database, const QDir& folder, Which which = Which::All) const
    {
        if (!runtime::flush(database))
            return database.fileName() + " doesn't reach the disk";
        runtime::flushFolder(folder.path());
        for (const auto& [name, content] : files) {
            QFile file(folder.filePath(name));
            if (which == Which::Missing && file.exists())
                continue;
            const auto bytes = runtime::json::writeUtf8(content);
            const bool isNew = !file.open(QIODevice::ReadOnly) || file.readAll() != bytes;
            if (isNew && !runtime::writeFile(file.fileName(), bytes))
                return file.fileName() + " can't be written";
        }
        return {};
    }

    std::vector<std::pair<const char*, Value>> files;
};

class UserRows {
public:
    UserRows(Database& database, qint64 user)
        : _database(database)
        , _user(user)
    {
    }

    Contents contents()
    {
        return { { { "res.json", resources() }, { "links.json", complete("links", read(Links, { _user })) },
            { "v_classes.json", virtualClasses() } } };
    }
    const QString& error() const { return _error; } // why something is missing in there

private:
    Value read(const char* sql, const Database::Values& values = {})
    {
        const auto rows = _database.query(sql, values);
        if (!rows && _error.isEmpty())
            _error = _database.errorText();
        return rows.value_or(Value::list());
    }

    // With the rows that the load had to leave out; null when there are none at all.
    Value complete(const char* table, Value rows)
    {
        const auto unloaded = read("SELECT row FROM unloaded_rows WHERE table_name = ?", { table });
        for (const auto& kept : unloaded.items())
            rows.append(parsed(kept["row"]));
        return rows.size() > 0 ? rows : Value(nullptr);
    }

    Value resources()
    {
        QHash<double, Value> assets; // by the id of their resource
        const auto add = [&assets](const Value& resource, const Value& asset) {
            auto& list = assets[resource.toNumber()];
            if (list.isUndefined())
                list = Value::list();
            list.append(asset);
        };
        const auto loaded = read(Assets, { _user });
        for (const auto& asset : loaded.items())
            add(asset["resource_id"], asset);
        const auto unloaded = read("SELECT resource_id, row FROM unloaded_rows WHERE table_name = 'assets'");
        for (const auto& kept : unloaded.items())
            add(kept["resource_id"], parsed(kept["row"]));

        const auto rows = read(Resources, { _user });
        for (auto resource : rows.items()) {
            if (const auto own = assets.value(resource["id"].toNumber()); own.isList())
                resource.set("assets", own);
        }
        return complete("resources", rows);
    }

    Value virtualClasses()
    {
        auto tables = Value::object();
        for (const auto* table : { "resources_assigned", "resources_results" })
            tables.set(table, complete(table, read(("SELECT * FROM " + QByteArray(table)).constData())));
        return tables;
    }

    Database& _database;
    qint64 _user;
    QString _error;
};

QString write(Database& database, qint64 user, const QFile& file, const QString& folder,
    Contents::Which which = Contents::Which::All)
{
    UserRows rows(database, user);
    const auto contents = rows.contents();
    return rows.error().isEmpty() ? contents.write(file, folder, which) : rows.error();
}

QString save(Database& database, qint64 user, const QFile& file, const QString& folder)
{
    if (!database.execute(BeginSave, { user }))
        return database.errorText();
    const auto error = write(database, user, file, folder);
    return error.isEmpty() && !database.execute(EndSave, { user }) ? database.errorText() : error;
}

// A database, to be flushed. Closing it takes the locks from whatever connection of the process is at work.
std::shared_ptr<QFile> opened(const QString& path)
{
    auto file = std::make_shared<QFile>(path);
    file->open(QIODevice::ReadOnly);
    return file;
}

// A book that is left while it opens may still be at work here when the next one comes.
std::mutex oneAtATime;

// From the database of the last reader, whose user the statement finds, if there is something to save.
std::optional<Unsaved> saveFrom(const QString& path, std::chrono::milliseconds patience, const char* findUser,
    const QString& folder, Contents::Which which)
{
    const std::lock_guard lock(oneAtATime);
    if (QFileInfo(path).size() == 0)
        return {};
    const auto file = opened(path);
    Database database;
    const auto failure = [&database] {
        return Unsaved{ database.fault(), database.errorText() };
    };
    if (!database.open(path, patience))
        return failure();
    const auto user = database.query(findUser);
    if (!user)
        return failure();
    if (user->size() == 0)
        return {};
    // Of a damaged database, half might be read and written over the whole.
    const auto check = database.query("PRAGMA integrity_check(1)");
    if (!check)
        return failure();
    if (const auto found = check->at(0)["integrity_check"]; found != "ok")
        return Unsaved{ Database::Fault::Damaged, found.toText() };

    const auto id = qint64(user->at(0)["user_id"].toNumber());
    const auto error = which == Contents::Which::All ? save(database, id, *file, folder)
                                                     : write(database, id, *file, folder, which);
    return error.isEmpty() ? std::nullopt : std::optional(Unsaved{ Database::Fault::NoRoom, error });
}

} // namespace

QString saveUserFiles(Database& database, qint64 user, const QString& folder)
{
    const std::lock_guard lock(oneAtATime);
    return save(database, user, *opened(folder + "/db"), folder);
}

void saveUserFiles(const runtime::Owner& owner, Database& database, qint64 user, const QString& folder,
    const std::function<void(const QString& error)>& done)
{
    if (!database.execute(BeginSave, { user }))
        return done(database.errorText());
    UserRows rows(database, user);
    const auto contents = rows.contents();
    if (!rows.error().isEmpty())
        return done(rows.error());

    const auto file = opened(folder + "/db"); // closed here, too, while no statement runs
    const auto work = [contents, file = file.get(), folder, life = owner.life()] {
        const std::lock_guard lock(oneAtATime);
        return life.expired() ? QString() : contents.write(*file, folder);
    };
    const auto written = [&database, user, file, done](const QString& error) {
        const bool isSaved = error.isEmpty() && database.execute(EndSave, { user });
        done(error.isEmpty() && !isSaved ? database.errorText() : error);
    };
    runtime::inBackground(owner, work, written, [done] { done("no memory is left"); });
}

std::optional<Unsaved> saveForgottenWork(
    const QString& database, const QString& folder, std::chrono::milliseconds patience)
{
    return saveFrom(
        database, patience, "SELECT user_id FROM session WHERE is_saved <> 1", folder, Contents::Which::All);
}

std::optional<Unsaved> restoreUserFiles(
    const QString& database, const QString& folder, std::chrono::milliseconds patience)
{
    return saveFrom(database, patience, "SELECT user_id FROM session", folder, Contents::Which::Missing);
}

} // namespace books
