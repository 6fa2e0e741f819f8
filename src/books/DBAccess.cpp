/*
 * Reads and writes the resource database for its subclasses and their callers. Reads go through
 * rows, which turns an empty or failed query into null, or through result, which keeps the two
 * apart. Writes run inside change, which hands one Transaction to the given function and calls
 * userDataChanged after the commit if the answer is above 0. Requests arrive as parameter objects:
 * linkFilters makes conditions of them for linkedResources, while insertResource and insertLink
 * fill what they leave out from the session and the clock.
 */
#include "books/DBAccess.h"

#include "books/DBUtil.h"

#include <QUuid>

namespace books {

using runtime::Value;

namespace {

Value nullWhenEmpty(const std::optional<Value>& rows)
{
    return rows && rows->size() > 0 ? *rows : Value(nullptr);
}

} // namespace

Value given(const Value& params, const char* key, const Value& otherwise)
{
    return params.has(key) ? params[key] : otherwise;
}

QString newResourceCode()
{
    return QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper();
}

void DBAccess::setDatabase(const QString& file)
{
    if (!_database.open(file)) {
        dispatch(ERROR, _database.errorText());
        return;
    }
    dispatch(CONNECT);
}

// A failed commit gives null and no call of userDataChanged. The number matters: 0, from an UPDATE
// that met no row, counts as no change, so a function that writes has to answer above 0 or its
// write goes unannounced.
Value DBAccess::change(const std::function<Value(Transaction&)>& make)
{
    Transaction changes(_database);
    const auto answer = make(changes);
    if (!changes.commit())
        return nullptr;
    if (answer.toNumber() > 0)
        userDataChanged();
    return answer;
}

Value DBAccess::rows(const QString& sql, const Database::Values& values)
{
    return nullWhenEmpty(_database.query(sql, values));
}

Value DBAccess::resourceById(const Value& id)
{
    return rows("SELECT * FROM resources WHERE id = ?", { id });
}

Value DBAccess::assetsOf(const Value& resource)
{
    return rows("SELECT * FROM assets WHERE resource_id = ? ORDER BY id", { resource });
}

void DBAccess::addAssets(const Value& rows, const char* idColumn)
{
    for (auto row : rows.items())
        row.set("assets", assetsOf(row[idColumn]));
}

// An object whose data is null means that nothing was found, undefined that the query failed;
// getLinksByResourceId chooses between answer and fault by this.
Value DBAccess::result(const QString& sql, const Value& id)
{
    const auto rows = _database.query(sql, { id });
    return rows ? Value::object({ { "data", nullWhenEmpty(rows) } }) : Value();
}

void DBAccess::getLinksByResourceId(const Value& resource, const Answer& answer, const Answer& fault)
{
    const auto links = result("SELECT * FROM links WHERE resource_id = ? ORDER BY id", resource);
    if (links.isObject())
        answer(links);
    else
        fault(_database.errorText());
}

Value DBAccess::getResourceData(const Value& resource)
{
    return result("SELECT * FROM resources WHERE id = ?", resource);
}

Value DBAccess::getResourceAssets(const Value& resource)
{
    return result("SELECT * FROM assets WHERE resource_id = ? ORDER BY id", resource);
}

void DBAccess::getSettingsByType(const Answer& caller, const QString& type, const Value& bookResource)
{
    const auto placed = rows("SELECT resources.* FROM links"
                             " JOIN resources ON resources.id = links.resource_id"
                             " JOIN resource_types ON resource_types.id = resources.resource_type_id"
                             " WHERE links.target_id = ? AND resource_types.name = 'settings'"
                             " ORDER BY links.id",
        { bookResource });

    auto settings = Value::list();
    for (auto resource : placed.items()) {
        const auto assets = rows("SELECT * FROM assets WHERE resource_id = ? AND use = ? ORDER BY id",
            { resource["id"], "settings:" + type });
        if (assets.isNull())
            continue;
        resource.set("assets", assets);
        settings.append(resource);
    }
    caller(settings);
}

void DBAccess::getAssetsFromResourceCode(const Answer& caller, const QString& code)
{
    caller(rows("SELECT * FROM assets WHERE filename LIKE ? ORDER BY id", { '%' + code + '%' }));
}

void DBAccess::getResourceLearningTypes(const Answer& caller, const Value& book, bool orderCount)
{
    // The join yields a row for each link, so a resource placed twice in the book adds 2 to cont.
    // When counted, types that share a name fall into one row.
    const QString inBook = " FROM links JOIN resources ON resources.id = links.resource_id"
                           " JOIN learning_types ON learning_types.id = resources.learning_type_id"
                           " WHERE links.book_id = ?";
    Value types;
    if (!book.isTruthy())
        types = rows("SELECT * FROM learning_types ORDER BY id");
    else if (orderCount)
        types = rows("SELECT learning_types.*, count(*) AS cont" + inBook
                + " GROUP BY learning_types.name ORDER BY cont, learning_types.id",
            { book });
    else
        types = rows("SELECT DISTINCT learning_types.*" + inBook + " ORDER BY learning_types.id", { book });

    addAssets(types, "resource_id");
    caller(types);
}

void DBAccess::getLearningTypeAssets(const Answer& caller, const Value& learningType)
{
    // A type whose resource isn't found is answered without the key assets; one whose resource has
    // no assets gets the key with null.
    auto type = rows("SELECT * FROM learning_types WHERE id = ?", { learningType }).at(0);
    if (type.isObject() && !resourceById(type["resource_id"]).isNull())
        type.set("assets", assetsOf(type["resource_id"]));
    caller(type.isObject() ? type : Value(nullptr));
}

Conditions DBAccess::linkFilters(const Value& params)
{
    Conditions filters;
    // Set even without a target: the list of ids is then empty and nothing matches. It also keeps
    // the conditions from being empty, which linkedResources needs, as where() always writes
    // WHERE.
    filters.isOneOf("links.target_id", idsIn(params["target"]));
    if (params["resource_type"].isTruthy())
        filters.isOneOf("resource_types.resource_type_code", namedIn(params["resource_type"], "types"));
    if (params["learning_type"].isTruthy())
        filters.isOneOf("learning_types.name", namedIn(params["learning_type"], "learning_type"));
    if (params["search_text"].isTruthy())
        filters.contains(params["search_text"]);
    return filters;
}

Value DBAccess::linkedResources(const Conditions& conditions, bool removeDuplicate)
{
    // What a row holds besides the link depends on the resource alone: one row for each is enough.
    const QString columns = removeDuplicate ? "links.resource_id" : "links.*";
    // A resource with the links 3 and 9 comes once, at the place of link 3. Of the link's own
    // columns such a row has only resource_id, so callers that merge duplicates can't ask it for a
    // target or an order.
    const QString order
        = removeDuplicate ? " GROUP BY links.resource_id ORDER BY min(links.id)" : " ORDER BY links.id";

    // The LEFT JOINs keep resources whose type isn't found. A filter on a type's column drops them
    // again, since NULL passes neither IN nor NOT IN with a list of values.
    return rows("SELECT " + columns
            + ", resources.resource_type_id, resources.title, resources.learning_type_id, resources.content,"
              " resource_types.name AS resource_type_name, resource_types.resource_type_code"
              " FROM links JOIN resources ON resources.id = links.resource_id"
              " LEFT JOIN resource_types ON resource_types.id = resources.resource_type_id"
              " LEFT JOIN learning_types ON learning_types.id = resources.learning_type_id"
            + conditions.where() + order,
        conditions.values());
}

void DBAccess::findTypeId(Value& params, const QString& type)
{
    // An id that the caller gives wins over the code.
    if (!params.has(type) || params.has(type + "_id"))
        return;
    // For resource_type this reads the table resource_types by its column resource_type_code. The
    // name becomes part of the statement, so it has to be a fixed one from the code. If nothing is
    // found the id stays unset, and insertResource stores 0 as the learning type.
    const auto found = rows(
        "SELECT id FROM " + type + "s WHERE " + type + "_code = ? ORDER BY id LIMIT 1", { params[type] });
    if (!found.isNull())
        params.set(type + "_id", found.at(0)["id"]);
}

Value DBAccess::insertResource(Value params, const Session& session, const Value& code, const Value& assets)
{
    findTypeId(params, "resource_type");
    findTypeId(params, "learning_type");

    return change([&](Transaction& changes) -> Value {
        const auto now = DBUtil::stringifyUTCDate();
        if (!changes.execute(
                "INSERT INTO resources (resource_code, title, description, content, value, user_id,"
                " resource_type_id, learning_type_id, created_at, updated_at)"
                " VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                { code, params["title"], params["description"], params["content"], params["value"],
                    given(params, "user_id", session.user_id), params["resource_type_id"],
                    given(params, "learning_type_id", 0), given(params, "created_at", now),
                    given(params, "updated_at", now) }))
            return nullptr;

        // Read before anything else is inserted: the links and assets below get ids of their own,
        // and the last id would then be one of theirs.
        const Value id = _database.lastId();
        // insertLink takes its values from the parameters, so each link is made by overwriting the
        // two ends in them; order, details and dates carry over from one link to the next.
        const auto place = [&](const Value& resource, const Value& target) {
            params.set("resource_id", resource);
            params.set("target_id", target);
            insertLink(changes, params, session, now);
        };
        if (params.has("target"))
            place(id, params["target"]);
        // A crop from the pages 5 and 6 gets three links: the crop with target 5 and the caller's
        // order, then 5 with the crop as target and order 0, and 6 likewise with order 1. The
        // order may be overwritten only once the first link is made.
        if (params.has("target") && params["resource_type"] == "crop") {
            // A crop knows the one or two pages it was cut from.
            params.set("order", 0);
            place(params["target"], id);
            if (params.has("target1")) {
                params.set("order", 1);
                place(params["target1"], id);
            }
        }
        for (const auto& asset : assets.items())
            changes.executeIfSound("INSERT INTO assets (filename, use, resource_id, created_at, updated_at)"
                                   " VALUES (?, ?, ?, ?, ?)",
                { asset["filename"], asset["use"], id, now, now });
        return id;
    });
}

Value DBAccess::insertLink(
    Transaction& changes, const Value& params, const Session& session, const QString& now)
{
    const int inserted = changes.execute(
        "INSERT INTO links (user_id, details, book_id, resource_id, target_id, \"order\", created_at,"
        " updated_at) VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
        { given(params, "user_id", session.user_id), params["details"],
            given(params, "book_id", session.book_id), params["resource_id"], params["target_id"],
            params["order"], given(params, "created_at", now), given(params, "updated_at", now) });
    // The id is read right after the INSERT; as a number above 0 it also makes change call
    // userDataChanged for addLink.
    return inserted ? Value(_database.lastId()) : Value(nullptr);
}

void DBAccess::addLink(const Answer& caller, const Value& params, const Session& session)
{
    const auto id = change([&](Transaction& changes) {
        return insertLink(changes, params, session, DBUtil::stringifyUTCDate());
    });
    if (caller)
        caller(id);
}

Value DBAccess::changeResource(const Value& params, const std::vector<const char*>& columns)
{
    // Marks and values are built side by side: an id of 7 and a title make SET updated_at = ?,
    // title = ? WHERE id = ?, bound to the time, the title and 7. The time is set in any case, so
    // a call with none of the columns still changes the row.
    QString settings = "updated_at = ?";
    Database::Values values{ DBUtil::stringifyUTCDate() };
    for (const auto* column : columns) {
        if (!params.has(column))
            continue;
        settings += QLatin1String(", ") + column + " = ?";
        values.push_back(params[column]);
    }
    values.push_back(params["id"]);
    return change([&](Transaction& changes) {
        return changes.execute("UPDATE resources SET " + settings + " WHERE id = ?", values);
    });
}

Value DBAccess::deleteResource(Transaction& changes, const Value& id, const Session& session)
{
    // The owner is part of the condition, so another user's row counts 0 and gives undefined,
    // which change passes on; null is left to mean that the commit failed.
    const int deleted
        = changes.execute("DELETE FROM resources WHERE id = ? AND user_id = ?", { id, session.user_id });
    return deleted > 0 ? Value(deleted) : Value();
}

} // namespace books
