#include "books/UserFiles.h"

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

// With what it holds, the database has to be on the disk before the files are: after a power cut an older
// one would count as what they lack.
constexpr auto ReachDisk
    = "PRAGMA synchronous = FULL;"
      "UPDATE session SET is_saved = 0, saves = saves + 1;" // what changes nothing is not written
      "PRAGMA synchronous = OFF;";

Value parsed(const Value& row)
{
    return runtime::json::parse(row.toText()).value_or(nullptr);
}

class UserFiles {
public:
    UserFiles(Database& database, qint64 user)
        : _database(database)
        , _user(user)
    {
    }

    enum class Which { All, Missing };

    QString save(const QDir& folder, Which which = Which::All)
    {
        const std::pair<const char*, Value> files[]{ { "res.json", resources() },
            { "links.json", complete("links", read(Links, { _user })) },
            { "v_classes.json", virtualClasses() } };
        if (_error.isEmpty())
            _database.runScript(ReachDisk);
        for (const auto& [name, content] : files) {
            const auto path = folder.filePath(name);
            if (!_error.isEmpty() || (which == Which::Missing && QFile::exists(path)))
                continue;
            if (!runtime::writeFile(path, runtime::json::writeUtf8(content)))
                _error = path + " can't be written";
        }
        if (_error.isEmpty()
            && !_database.execute("UPDATE session SET is_saved = 1 WHERE user_id = ?", { _user }))
            _error = _database.errorText();
        return _error;
    }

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

// A book that is left while it opens may still be at work here when the next one comes.
std::mutex oneAtATime;

// From the database of the last reader, whose user the statement finds, if there is something to save.
std::optional<Unsaved> saveFrom(const QString& file, std::chrono::milliseconds patience, const char* findUser,
    const QString& folder, UserFiles::Which which)
{
    const std::lock_guard lock(oneAtATime);
    if (QFileInfo(file).size() == 0)
        return {};
    Database database;
    const auto failure = [&database] {
        return Unsaved{ database.fault(), database.errorText() };
    };
    if (!database.open(file, patience))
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

    const auto error = UserFiles(database, qint64(user->at(0)["user_id"].toNumber())).save(folder, which);
    return error.isEmpty() ? std::nullopt : std::optional(Unsaved{ Database::Fault::NoRoom, error });
}

} // namespace

QString saveUserFiles(Database& database, qint64 user, const QString& folder)
{
    const std::lock_guard lock(oneAtATime);
    return UserFiles(database, user).save(folder);
}

std::optional<Unsaved> saveForgottenWork(
    const QString& database, const QString& folder, std::chrono::milliseconds patience)
{
    return saveFrom(
        database, patience, "SELECT user_id FROM session WHERE NOT is_saved", folder, UserFiles::Which::All);
}

std::optional<Unsaved> restoreUserFiles(
    const QString& database, const QString& folder, std::chrono::milliseconds patience)
{
    return saveFrom(database, patience, "SELECT user_id FROM session", folder, UserFiles::Which::Missing);
}

} // namespace books
