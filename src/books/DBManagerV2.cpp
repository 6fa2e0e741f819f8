/*
 * Answers the engine's questions to the resource database and makes its changes there. The reads
 * turn their parameters into filter conditions, fetch the rows with the values bound, add assets
 * where they are asked for, and hand one and the same value to the callback and to the caller.
 * Without usable conditions they answer null, so that an empty filter never reads a whole table.
 * Writes go through helpers inherited from the base class, and their result goes to whoever was
 * named to receive it.
 */
#include "books/DBManagerV2.h"

#include "books/ResourceType.h"

namespace books {

using runtime::Value;

namespace {

// The reference may be to a temporary, as with the nullptr in getResources: it lives until the
// caller's return statement has copied it. The callback has run by then.
const Value& answered(const Value& data, const Answer& callback)
{
    if (callback)
        callback(data);
    return data;
}

} // namespace

Value DBManagerV2::getLinks(const Value& params, const Answer& callback)
{
    // The second name is the one written into the SQL, where order is a keyword and needs its
    // quotes. Of the parameters, only these names reach the statement's text.
    static constexpr std::pair<const char*, const char*> columns[]{ { "id", "id" }, { "user_id", "user_id" },
        { "book_id", "book_id" }, { "resource_id", "resource_id" }, { "target_id", "target_id" },
        { "order", "\"order\"" } };
    Conditions conditions;
    for (const auto& [key, column] : columns) {
        if (params.has(key))
            conditions.equals(column, params[key]);
    }
    const auto links = conditions.isEmpty()
        ? Value(nullptr)
        : rows("SELECT * FROM links" + conditions.where() + " ORDER BY id", conditions.values());
    return answered(links, callback);
}

Value DBManagerV2::getResourceByID(const Value& params, const Answer& callback)
{
    const auto resource = resourceById(params["id"]);
    // A missing includeAsset counts as yes, unlike includeAssets in the list queries, which has to
    // be truthy.
    if (params["includeAsset"] != Value(false))
        addAssets(resource, "id");
    return answered(resource, callback);
}

Value DBManagerV2::getLinkedResourcesByTargets(const Value& params, const Answer& callback)
{
    Value found = nullptr;
    if (!params["target"].isNothing()) {
        auto filters = linkFilters(params);
        if (params.has("user"))
            filters.equals("links.user_id", params["user"].toText());
        found = linkedResources(filters, params["remove_duplicate"].isTruthy());
        if (params["includeAssets"].isTruthy())
            addAssetsWhereAny(found, "resource_id");
    }
    // Set before the callback runs, so that it can already read the result from the caller.
    // Without a target this sets null.
    params["caller"].set("data", found);
    return answered(found, callback);
}

Value DBManagerV2::getResources(const Value& params, const Answer& callback)
{
    Conditions filters;
    for (const auto* column : { "learning_type_id", "resource_type_id" }) {
        if (params[column].isTruthy())
            filters.isOneOf(column, idsIn(params[column]));
    }
    if (params["search_text"].isTruthy())
        filters.contains(params["search_text"]);
    if (params["user"].isTruthy())
        filters.equals("user_id", params["user"]);
    // Tested before book_id is added, because a book alone is no filter: { book_id: 7 } gives
    // null, and only together with, say, a resource_type_id does it narrow the rows.
    if (filters.isEmpty())
        return answered(nullptr, callback);

    if (params["book_id"].isTruthy())
        filters.isPlacedInBook(params["book_id"]);
    const auto found = rows("SELECT * FROM resources" + filters.where() + " ORDER BY id", filters.values());
    if (params["includeAssets"].isTruthy())
        addAssetsWhereAny(found, "id");
    return answered(found, callback);
}

void DBManagerV2::addAssetsWhereAny(const Value& rows, const char* idColumn)
{
    // A row without assets gets no asset key at all, rather than a null one.
    for (auto row : rows.items()) {
        if (const auto assets = assetsOf(row[idColumn]); !assets.isNull())
            row.set("asset", assets);
    }
}

Value DBManagerV2::getResourceTree(const Value& resource, Value list)
{
    // Ids already in the list count as visited: they are neither added again nor walked through.
    QSet<double> seen;
    for (const auto& id : list.items())
        seen.insert(id.toNumber());

    // The next one stands at the end. A loop, since a book may nest as deep as it likes.
    auto waiting = placedIn(resource.toNumber());
    // If 1 holds 2 and 3, and 2 holds 4, then 3, 2 are waiting at first. 2 is taken, 4 is put
    // behind 3 and taken next, and the list becomes 2, 4, 3.
    while (!waiting.empty()) {
        const auto id = waiting.back();
        waiting.pop_back();
        // An id waits twice when two parents hold it, so the test belongs here, where it is taken
        // out. It also ends circles of links.
        if (seen.contains(id))
            continue;
        seen.insert(id);
        list.append(id);
        const auto below = placedIn(id);
        waiting.insert(waiting.end(), below.begin(), below.end());
    }
    return list;
}

// The last one comes first. A link of the user without a resource places one of another book.
std::vector<double> DBManagerV2::placedIn(double resource)
{
    // The LEFT JOINs keep a link even when the resources table has no row for one of its ends.
    const auto placed
        = rows("SELECT links.resource_id, child.resource_type_id AS type, parent.resource_type_id"
               " AS parent_type FROM links"
               " LEFT JOIN resources AS child ON child.id = links.resource_id"
               " LEFT JOIN resources AS parent ON parent.id = links.target_id"
               " WHERE links.target_id = ? AND links.resource_id <> 0 ORDER BY links.id DESC",
            { resource });
    std::vector<double> ids;
    for (const auto& link : placed.items()) {
        // A page linked from a page doesn't count as placed in it, or the walk would run on from
        // one page into others.
        const bool isPageOnPage
            = link["type"] == resourceType::Page && link["parent_type"] == resourceType::Page;
        if (link["type"] != resourceType::InternalLink && !isPageOnPage)
            ids.push_back(link["resource_id"].toNumber());
    }
    return ids;
}

void DBManagerV2::addResource(const Answer& caller, const Value& params, const Session& session)
{
    const auto id = insertResource(params, session, newResourceCode());
    if (caller)
        caller(id);
}

void DBManagerV2::updateResource(const Answer& caller, const Value& params, const Session& session)
{
    const auto changed = changeResource(params, { "content", "title", "description" });
    if (caller)
        caller(changed);
}

void DBManagerV2::removeResource(const Value& resource, const Session& session, const Answer& callback)
{
    answered(
        change([&](Transaction& changes) { return deleteResource(changes, resource, session); }), callback);
}

void DBManagerV2::dispose()
{
    _database.close();
}

} // namespace books
