/*
 * Answers requests for resources and links, and sees to the saving of the user's data. A reply
 * goes through answer: to the request's own callback if it has one, otherwise to the caller.
 * Writes run through change of the base class, which reports them to userDataChanged, and that
 * starts the save timer. saveAside learns the outcome of its save by a callback, saveUserData on
 * return; both pass it to saved, which starts the timer again after an error.
 */
#include "books/DBManager.h"

#include "books/Logger.h"
#include "books/ResourceType.h"
#include "books/UserFiles.h"

namespace books {

using namespace std::chrono_literals;
using runtime::Value;

namespace {

constexpr auto SaveDelay = 3000ms;

void answer(const Answer& caller, const Value& params, const Value& data)
{
    if (params.has("callback"))
        params["callback"].call({ data });
    else if (caller)
        caller(data);
}

} // namespace

void DBManager::getResourceByID(const Answer& caller, const Value& params, bool withAssets)
{
    const auto resource = resourceById(params["resource"]);
    if (withAssets)
        addAssets(resource, "id");
    answer(caller, params, resource);
}

void DBManager::getLinkedResourcesByTargets(const Answer& caller, const Value& params)
{
    auto filters = linkFilters(params);
    if (params["user"].isTruthy())
        filters.equals("links.user_id", params["user"]);
    if (params["exclude_resource_type"].isTruthy())
        filters.isNoneOf("resource_types.resource_type_code", namedIn(params["exclude_resource_type"]));
    // Tested by type and not by truth, because 0 is a valid order, such as that of a crop's first
    // page.
    if (params["order"].isNumber() && !std::isnan(params["order"].toNumber()))
        filters.equals("links.\"order\"", params["order"]);

    auto found = linkedResources(filters, params["remove_duplicate"].isTruthy());
    // Keeps the rows whose resource has no missing asset. If all of them are dropped the answer is
    // an empty list, whereas a search that found nothing gives null.
    if (params["checkMissingAssets"].isTruthy() && !found.isNull()) {
        auto complete = Value::list();
        for (const auto& row : found.items()) {
            if (resourceMissingAssets(row["resource_id"]).isNull())
                complete.append(row);
        }
        found = complete;
    }
    answer(caller, params, found);
}

Value DBManager::resourceMissingAssets(const Value& resource)
{
    return rows("SELECT md5, filename FROM assets"
                " WHERE resource_id = ? AND local_file = 0 AND filename <> ''",
        { resource });
}

void DBManager::getResources(const Answer& caller, const Value& params)
{
    // An empty list counts as not given; as a filter it would match nothing, or exclude nothing.
    const auto isGiven = [&params](const char* key) {
        return params[key].isTruthy() && !(params[key].isList() && params[key].size() == 0);
    };

    Conditions filters;
    if (isGiven("learning_type_id"))
        filters.isOneOf("learning_type_id", idsIn(params["learning_type_id"]));
    if (isGiven("exclude_learning_type_id"))
        filters.isNoneOf("learning_type_id", idsIn(params["exclude_learning_type_id"]));
    if (isGiven("resource_type_id"))
        filters.isOneOf("resource_type_id", idsIn(params["resource_type_id"]));
    else if (isGiven("exclude_resource_type_id"))
        filters.isNoneOf("resource_type_id", idsIn(params["exclude_resource_type_id"]));
    if (isGiven("search_text"))
        filters.contains(params["search_text"]);
    for (const auto* column : { "user_id", "resource_code" }) {
        if (isGiven(column))
            filters.equals(column, params[column]);
    }

    // where() needs at least one condition, so a request without any gets null and not the whole
    // table.
    if (filters.isEmpty())
        answer(caller, {}, nullptr); // a callback isn't called
    else
        answer(caller, params,
            rows("SELECT * FROM resources" + filters.where() + " ORDER BY id", filters.values()));
}

Value DBManager::getCodeFromResource(const Value& resource)
{
    const auto code = rows("SELECT resource_code FROM resources WHERE id = ?", { resource });
    return code.isNull() ? code : code.at(0)["resource_code"];
}

void DBManager::addResource(const Answer& caller, const Value& params, const Session& session)
{
    answer(caller, params,
        insertResource(params, session, given(params, "resource_code", newResourceCode()), params["assets"]));
}

void DBManager::updateResource(const Answer& caller, const Value& params, const Session& session)
{
    answer(caller, params, changeResource(params, { "content", "title", "description", "learning_type_id" }));
}

void DBManager::removeResource(
    const Answer& caller, const Value& resource, const Session& session, bool cascade)
{
    // Gives 1 once the resource is removed, undefined if it isn't there or isn't the user's, and
    // null if the commit failed.
    const auto removed
        = change([&](Transaction& changes) { return remove(changes, resource, session, cascade); });
    if (caller)
        caller(removed);
}

Value DBManager::remove(Transaction& changes, const Value& resource, const Session& session, bool cascade)
{
    // The owner is checked before anything is deleted, so a resource that isn't the user's also
    // keeps its drawings and what is placed in it.
    const auto row = resourceById(resource).at(0);
    if (row["user_id"] != Value(session.user_id))
        return {};
    if (cascade)
        removePlacedIn(changes, resource, session);
    // The value of an annotation set is its number, which the links of its drawings carry as their
    // order.
    if (row["content"] == "annotation_set")
        removeDrawings(changes, row["value"], session);
    return deleteResource(changes, resource, session);
}

void DBManager::removePlacedIn(Transaction& changes, const Value& resource, const Session& session)
{
    const auto placed = rows("SELECT id, resource_id FROM links WHERE target_id = ? AND user_id = ?",
        { resource, session.user_id });
    // Cascading goes one level deep, as false is passed on. A placed resource that isn't the
    // user's stays, and only the user's link to it goes.
    for (const auto& link : placed.items()) {
        remove(changes, link["resource_id"], session, false);
        changes.execute("DELETE FROM links WHERE id = ?", { link["id"] });
    }
    changes.execute("DELETE FROM links WHERE resource_id = ?", { resource });
}

// The user's drawings of every book are in the database, and every book numbers its sets from 1. Those of
// the open book hang on something of the package, or on something of the user's that is placed there.
void DBManager::removeDrawings(Transaction& changes, const Value& annotationSet, const Session& session)
{
    // For set 2 this finds the user's drawings with a link of order 2 whose target either has the
    // user_id 1, which marks the package, or is itself linked to something that has it. DISTINCT,
    // because a drawing with several such links would come once for each.
    const auto drawings
        = rows("SELECT DISTINCT drawing.id FROM links"
               " JOIN resources AS drawing ON drawing.id = links.resource_id"
               " JOIN resources AS target ON target.id = links.target_id"
               " WHERE links.\"order\" = ? AND drawing.resource_type_id = ? AND drawing.user_id = ?"
               " AND (target.user_id = 1 OR EXISTS (SELECT 1 FROM links AS placing"
               "  JOIN resources AS page ON page.id = placing.target_id"
               "  WHERE placing.resource_id = target.id AND page.user_id = 1))",
            { annotationSet, resourceType::GraphicAnnotation, session.user_id });
    for (const auto& drawing : drawings.items()) {
        changes.execute("DELETE FROM links WHERE resource_id = ?", { drawing["id"] });
        changes.execute("DELETE FROM resources WHERE id = ?", { drawing["id"] });
    }
}

void DBManager::updateLink(const Value& params, const Session& session)
{
    // Pairs of the request's key and the column it sets. The key target_id already selects links
    // below, so the new target needs a key of its own.
    static constexpr std::pair<const char*, const char*> changeable[]{ { "order", "\"order\"" },
        { "details", "details" }, { "new_target_id", "target_id" } };
    QStringList settings;
    Database::Values values;
    for (const auto& [key, column] : changeable) {
        if (!params.has(key))
            continue;
        settings.append(QLatin1String(column) + " = ?");
        values.push_back(params[key]);
    }
    if (settings.isEmpty())
        return answer({}, params, 0);

    Conditions links;
    links.equals("user_id", session.user_id);
    for (const auto* column : { "target_id", "resource_id", "id" }) {
        if (params.has(column))
            links.equals(column, params[column]);
    }
    // Values are bound by position, and the marks of SET stand before those of WHERE: for the id 5
    // and the order 2 they are 2, the user, 5.
    values.insert(values.end(), links.values().begin(), links.values().end());
    answer({}, params, change([&](Transaction& changes) {
        return changes.execute("UPDATE links SET " + settings.join(", ") + links.where(), values);
    }));
}

void DBManager::removeLink(const Value& params, const Session& session)
{
    const auto removed = change([&](Transaction& changes) {
        return changes.execute(
            "DELETE FROM links WHERE id = ? AND user_id = ?", { params["id"], session.user_id });
    });
    answer({}, params, removed.isNull() ? Value() : removed);
}

void DBManager::userDataChanged()
{
    // A running timer isn't started again, so steady changes can't keep putting the save off:
    // those at 0, 1000 and 2900 ms share the one due at 3000.
    if (!_saveTimer.isRunning())
        _saveTimer.start(SaveDelay);
}

// A slow disk would hold up the hand that draws.
void DBManager::saveAside()
{
    // One save at a time: while the last is under way the timer is set again, and what has changed
    // meanwhile is saved later.
    if (_saving)
        return userDataChanged();
    _saving = std::make_shared<runtime::Owner>();
    saveUserFiles(*_saving, _database, _sessionData.user_id, _userDataFolder, [this](const QString& error) {
        // Cleared before anything else, or the next saveAside would take this save for one still
        // under way.
        _saving.reset();
        saved(error);
    });
}

void DBManager::saveUserData(qint64 user)
{
    _saveTimer.stop();
    _saving.reset();
    saved(saveUserFiles(_database, user, _userDataFolder));
}

void DBManager::saved(const QString& error)
{
    if (error.isEmpty())
        return;
    Logger::getInstance().log("[DBManager]", "the user's data could not be saved:", error);
    userDataChanged(); // tried again
}

void DBManager::dispose()
{
    // The timer stops first, so that no save falls due on a closed database. Nothing is saved
    // here: changes still waiting for the timer reach the user's files only if saveUserData ran
    // before.
    _saveTimer.stop();
    _saving.reset();
    _database.close();
    _sessionData = {};
}

} // namespace books
