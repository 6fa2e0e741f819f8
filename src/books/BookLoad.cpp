/*
 * Writes the rows of one book into an empty database as a single transaction. run() calls the
 * write steps in turn. insert() feeds a table's rows through one statement, and leaveOut() reports
 * a row that failed and keeps it if it is the user's. An entry in _result.failures lets the load
 * go on, while _result.error skips what is left and prevents the COMMIT. writeResources() fills
 * _leftOut, which the steps for links and assets read. An object serves for one run, which closes
 * its database.
 */
#include "books/BookLoad.h"

#include "books/DBUtil.h"
#include "books/Schema.h"
#include "runtime/system/Files.h"
#include "runtime/values/Json.h"

namespace books {

using runtime::Value;

// The column text goes into the INSERT as it stands, so a reserved word such as order brings its
// own quotes. Its order has to match the write() function for the same row type.
struct BookLoad::Table {
    const char* name;
    const char* columns;
};

namespace {

struct Asset {
    const AssetRow* row;
    const ResourceRow* resource;
    qsizetype place; // among the assets of its resource
};

// Binds the columns of a row, one after the other.
class Columns {
public:
    // Keeps references only, so the statement and the date have to outlive the object, as they do
    // in insert().
    Columns(Statement& statement, const QString& now)
        : _statement(statement)
        , _now(now)
    {
    }

    Columns& key(qint64 id) { return id == 0 ? nothing() : number(id); } // the database gives one
    Columns& text(const QString& text) { return text.isEmpty() ? nothing() : exactly(text); }
    // Rows without a date all get the same one, taken when the load was made.
    Columns& date(const QString& date) { return exactly(date.isEmpty() ? _now : date); }
    template <class Number>
    Columns& number(Number number)
    {
        _statement.bind(number);
        return *this;
    }

private:
    Columns& exactly(const QString& text)
    {
        _statement.bind(text);
        return *this;
    }
    Columns& nothing()
    {
        _statement.bindNothing();
        return *this;
    }

    Statement& _statement;
    const QString& _now;
};

// Packages made on Windows name their files with backslashes; only the first one is a folder's.
QString withFirstSlash(QString filename)
{
    // Thus "media\a\b.png" becomes "media/a\b.png", and a name without a backslash stays as it is.
    const auto place = filename.indexOf('\\');
    return place < 0 ? filename : filename.replace(place, 1, '/');
}

// One function for each table, in the order of its columns below.

void write(Columns& columns, const LearningTypeRow& type)
{
    columns.key(type.id).text(type.name).text(type.learning_type_code);
    // Here key() serves for a reference: a type without icons gets an empty column.
    columns.key(type.resource ? type.resource->id : 0).date(type.created_at).date(type.updated_at);
}

void write(Columns& columns, const ResourceTypeRow& type)
{
    columns.key(type.id).text(type.name).text(type.resource_type_code);
    columns.date(type.created_at).date(type.updated_at);
}

// Takes a pointer because insert() hands on the elements of its container, and _resources holds
// pointers.
void write(Columns& columns, const ResourceRow* resource)
{
    columns.key(resource->id).text(resource->resource_code).text(resource->title);
    columns.text(resource->description).text(resource->content).number(resource->value);
    columns.number(resource->user_id).number(resource->resource_type_id).number(resource->learning_type_id);
    columns.date(resource->created_at).date(resource->updated_at);
}

void write(Columns& columns, const LinkRow& link)
{
    columns.key(link.id).number(link.user_id).text(link.details).number(link.book_id);
    columns.number(link.resource_id).number(link.target_id).number(link.order);
    columns.date(link.created_at).date(link.updated_at);
}

void write(Columns& columns, const Asset& asset)
{
    const auto& row = *asset.row;
    columns.key(row.id).text(withFirstSlash(row.filename)).text(row.use).number(asset.resource->id);
    columns.date(row.created_at).date(row.updated_at).text(row.md5).text(row.compression);
    columns.number(qint64(1)); // the file is there
}

QString insertStatement(const QString& table, const QString& columns)
{
    // One mark more than there are commas: "id, name, use" has two and gives "?,?,?".
    const auto marks = "?" + QStringLiteral(",?").repeated(columns.count(','));
    return "INSERT INTO " + table + " (" + columns + ") VALUES (" + marks + ')';
}

} // namespace

BookLoad::BookLoad(const QString& file, BookRows rows)
    : _file(file)
    , _rows(std::move(rows))
    , _now(DBUtil::stringifyUTCDate())
{
    _database.open(file);
    // Opened now and not in run(), since by then the path may lead to the file of the next book.
    _file.open(QIODevice::ReadOnly);
    // These pointers lead into _rows, so its learning types and resources must not change from
    // here on. writeLinks() changes links only.
    for (const auto& type : _rows.learning_types) {
        if (type.resource)
            _resources.push_back(&*type.resource);
    }
    for (const auto& resource : _rows.resources)
        _resources.push_back(&resource);
}

BookLoad::Result BookLoad::run()
{
    // A load that is cut off begins again with a fresh file, so its journal needs no file of its own.
    if (!_database.runScript("PRAGMA journal_mode = MEMORY; BEGIN IMMEDIATE"))
        return { .error = _database.errorText() };
    // The next save would write a mix of two books.
    const auto earlier = _database.query("SELECT id FROM resources LIMIT 1");
    // No result means that the query failed, and a row that resources are there. Either way no row
    // is written.
    if (!earlier || earlier->size() > 0)
        return { .error = earlier ? "the database holds a book already" : _database.errorText() };

    // The resources have to come before the links and assets, which ask _leftOut what is missing.
    // After an error the remaining steps are skipped.
    for (const auto step : { &BookLoad::writeTypes, &BookLoad::writeResources, &BookLoad::writeLinks,
             &BookLoad::writeAssets, &BookLoad::writeVirtualClasses }) {
        if (_result.error.isEmpty())
            (this->*step)();
    }
    // watchUserData() runs after the rows are in and before the COMMIT, so if it fails, the whole
    // load is given up.
    if (_result.error.isEmpty() && !(watchUserData(_database) && _database.runScript("COMMIT")))
        _result.error = _database.errorText();
    // Without the COMMIT, closing rolls back what the transaction wrote.
    _database.close();
    runtime::startFlush(_file); // or the first save waits for the whole book
    _file.close(); // after the database, whose locks go with it
    return _result;
}

void BookLoad::writeTypes()
{
    static constexpr Table learningTypes{ "learning_types",
        "id, name, learning_type_code, resource_id, created_at, updated_at" };
    static constexpr Table resourceTypes{ "resource_types",
        "id, name, resource_type_code, created_at, updated_at" };

    insert<LearningTypeRow>(
        learningTypes, _rows.learning_types, [this](const auto&) { leaveOut("learning_types"); });
    insert<ResourceTypeRow>(
        resourceTypes, _rows.resource_types, [this](const auto&) { leaveOut("resource_types"); });
}

// Later ids follow the largest of the highest id so far, 10000000 and the seconds since the start
// of 2026. A day is 86400 seconds, so the clock passes the fixed number after about 116 days;
// before that, or with a clock set too early, the fixed number counts.
void BookLoad::writeResources()
{
    static constexpr Table table{ "resources",
        "id, resource_code, title, description, content, value, user_id, resource_type_id, "
        "learning_type_id, created_at, updated_at" };

    insert<const ResourceRow*>(table, _resources, [this](const ResourceRow* resource) {
        _leftOut.insert(resource->id);
        leaveOut("resources", resource->saved);
    });
    // The user's next ones get ids that no book has, nor any resource that is gone; also on a device whose
    // clock has stopped.
    if (_result.error.isEmpty()
        && !_database.runScript(
            "UPDATE sqlite_sequence SET seq = max(seq, 10000000, unixepoch() - unixepoch('2026-01-01'))"
            " WHERE name = 'resources'"))
        _result.error = _database.errorText();
}

void BookLoad::writeLinks()
{
    static constexpr Table table{ "links",
        "id, user_id, details, book_id, resource_id, target_id, \"order\", created_at, updated_at" };

    // A link to what isn't in the database is like one to another book: the next save needs its codes.
    for (auto& link : _rows.links) {
        // An end that was left out becomes 0, so that no link points to a resource that isn't
        // there. Its code, if it has one, then makes the link a foreign one below.
        for (auto* end : { &link.resource_id, &link.target_id }) {
            if (_leftOut.contains(*end))
                *end = 0;
        }
        // A known end keeps its id: a link from resource 2041 to an unknown code has 2041 and 0,
        // and is foreign because of its target.
        const bool isForeign = (link.resource_id == 0 && !link.resource_code.isEmpty())
            || (link.target_id == 0 && !link.target_code.isEmpty());
        // The id can be used before the link itself is inserted, because BookBuilder has given it,
        // not the database. An error here makes the insert() below return at its first row.
        if (isForeign
            && !_database.execute("REPLACE INTO foreign_links VALUES (?, ?, ?)",
                { link.id, link.resource_code, link.target_code }))
            _result.error = _database.errorText();
    }
    insert<LinkRow>(table, _rows.links, [this](const LinkRow& link) { leaveOut("links", link.saved); });
}

void BookLoad::writeAssets()
{
    static constexpr Table table{ "assets",
        "id, filename, use, resource_id, created_at, updated_at, md5, compression, local_file" };

    std::vector<Asset> assets;
    for (const auto* resource : _resources) {
        if (_leftOut.contains(resource->id))
            continue; // kept whole
        // The difference of the pointers is the asset's index, 2 for the third one.
        // ResourceRow::read() keeps the order of the file, so the same index finds the asset in
        // `saved` if it fails.
        for (const auto& row : resource->assets)
            assets.push_back({ &row, resource, &row - resource->assets.data() });
    }
    insert<Asset>(table, assets, [this](const Asset& asset) {
        leaveOut("assets", asset.resource->saved["assets"].at(asset.place), asset.resource->id);
    });
}

void BookLoad::writeVirtualClasses()
{
    // These rows are still JSON and are bound value by value, without insert(). One that fails is
    // reported and kept like the others.
    for (const auto& row : _rows.virtualClassesData["resources_assigned"].items()) {
        if (!_database.execute(
                "REPLACE INTO resources_assigned (resource_code) VALUES (?)", { row["resource_code"] }))
            leaveOut("resources_assigned", row);
    }
    for (const auto& row : _rows.virtualClassesData["resources_results"].items()) {
        if (!_database.execute("REPLACE INTO resources_results VALUES (?, ?, ?, ?)",
                { row["resource_code"], row["content"], row["updated_at"], row["posted_at"] }))
            leaveOut("resources_results", row);
    }
}

// The type of Row picks the write() function. Once there is an error, no further row is tried.
template <class Row, class Rows>
void BookLoad::insert(const Table& table, const Rows& rows, std::function<void(const Row&)> failed)
{
    auto& statement = _database.statement(insertStatement(table.name, table.columns));
    Columns columns(statement, _now);
    for (const auto& row : rows) {
        if (!_result.error.isEmpty())
            return;
        write(columns, row);
        const bool hasRun = statement.run();
        // Only a failure that concerns the row alone goes to `failed`; others end the load.
        if (!hasRun && _database.canDoWithoutRow())
            failed(row);
        else if (!hasRun)
            _result.error = _database.errorText();
        // SQLite takes new values for a statement only after a reset, also when its run has
        // failed.
        statement.reset();
    }
}

void BookLoad::leaveOut(const char* table, const Value& saved, qint64 resource)
{
    // The loops of writeVirtualClasses() go on after an error; this keeps the first one.
    if (!_result.error.isEmpty())
        return;
    // Read before the next statement runs, which would replace the error text.
    _result.failures.append(QLatin1String(table) + ": " + _database.errorText());
    // Rows of the package have no saved object and are only reported. If the user's row can't be
    // kept either, the load ends with an error, so that it isn't lost unnoticed.
    if (saved.isObject()
        && !_database.execute(
            "INSERT INTO unloaded_rows VALUES (?, ?, ?)", { table, resource, runtime::json::write(saved) }))
        _result.error = _database.errorText();
}

} // namespace books
