/*
 * Keeps the pupil's assigned codes and the stored results in two tables, reached through the
 * manager. A result's posted_at carries its state: NULL waits to be sent, the Unjudged mark waits
 * for the next list, a date means that it was confirmed. storeResult sets one of the first two,
 * setAssigned turns the mark into NULL or deletes the row, unsent and unsentResult offer what
 * waits, and confirm writes the date.
 */
#include "books/ClassWork.h"

#include "books/DBUtil.h"
#include "books/ResourceType.h"

namespace books {

using runtime::Value;

namespace {

// In place of the time at which a result was sent: nobody knows yet whether it may be.
constexpr auto Unjudged = "unjudged";

QStringList codesIn(const Value& rows)
{
    QStringList codes;
    for (const auto& row : rows.items())
        codes << row["resource_code"].toText();
    return codes;
}

} // namespace

Value ClassWork::rows(const char* sql, const Database::Values& values) const
{
    return _manager->rows(sql, values);
}

// True once the commit went through, even if the statement touched no row: the count is a number,
// and only a failed commit makes the manager answer null.
bool ClassWork::change(const char* sql, const Database::Values& values)
{
    return !_manager->change([&](Transaction& changes) { return Value(changes.execute(sql, values)); })
                .isNull();
}

// ---- Resources

Value ClassWork::resource(const Value& code) const
{
    const auto found = rows("SELECT * FROM resources WHERE resource_code = ? ORDER BY id LIMIT 1", { code });
    return found.isNull() ? found : found.at(0);
}

QString ClassWork::codeOf(const Value& resourceId) const
{
    return _manager->getCodeFromResource(resourceId).toText();
}

Value ClassWork::putAside() const
{
    return rows("SELECT resources.resource_code AS id, resources.learning_type_id, resources.title"
                " FROM links JOIN resources ON resources.id = links.resource_id"
                " WHERE resources.user_id = 1 AND links.target_id ="
                "  (SELECT id FROM resources WHERE resource_type_id = ? ORDER BY id LIMIT 1)"
                " ORDER BY links.id",
        { resourceType::ReadyToUse });
}

// ---- What is given

bool ClassWork::isAssigned(const QString& code) const
{
    return !rows("SELECT 1 FROM resources_assigned WHERE resource_code = ?", { code }).isNull();
}

bool ClassWork::assign(const QString& code)
{
    return isAssigned(code) || change("INSERT INTO resources_assigned (resource_code) VALUES (?)", { code });
}

void ClassWork::setAssigned(const QStringList& codes)
{
    const auto before = codesIn(rows("SELECT resource_code FROM resources_assigned"));
    // Compared as sets, so neither order nor repetition counts: A, B equals B, A, A. Nothing is
    // written then, unless unjudged results still need this list.
    const bool isSame = QSet(before.begin(), before.end()) == QSet(codes.begin(), codes.end());
    if (isSame && rows("SELECT 1 FROM resources_results WHERE posted_at = ?", { Unjudged }).isNull())
        return;
    _manager->change([&](Transaction& changes) {
        changes.execute("DELETE FROM resources_assigned");
        for (const auto& code : codes)
            changes.execute("INSERT INTO resources_assigned (resource_code) VALUES (?)", { code });
        // This must follow the inserts, as it judges by the new list, and precede the UPDATE,
        // which turns every mark still left into NULL. With A and B marked and only B in the list,
        // A's row goes and B's waits to be sent.
        changes.execute("DELETE FROM resources_results"
                        " WHERE posted_at = ? AND resource_code NOT IN resources_assigned",
            { Unjudged });
        changes.execute("UPDATE resources_results SET posted_at = NULL WHERE posted_at = ?", { Unjudged });
        return Value(true);
    });
}

// ---- Results

bool ClassWork::storeResult(const QString& code, const QString& result, Standing standing)
{
    const auto found
        = rows("SELECT content, posted_at FROM resources_results WHERE resource_code = ?", { code });
    const auto before = found.at(0);
    // The same content again leaves the row and its posted_at alone, so a confirmed result isn't
    // sent twice; only Asked goes on and makes it wait anew.
    if (standing != Standing::Asked && before["content"] == Value(result))
        return true;
    // What goes on with work that was given, and still waits, was given as well.
    const bool isWaiting = before["posted_at"].isNull();
    // A confirmed result that changes under Unknown gets the mark; under Given or Asked it gets
    // NULL, and unsent lists it if its code is assigned.
    const bool isUnjudged = standing == Standing::Unknown && !isWaiting;
    return change("REPLACE INTO resources_results (resource_code, content, updated_at, posted_at)"
                  " VALUES (?, ?, ?, ?)",
        { code, result, DBUtil::stringifyUTCDate(), isUnjudged ? Value(Unjudged) : Value(nullptr) });
}

QString ClassWork::result(const QString& code) const
{
    return rows("SELECT content FROM resources_results WHERE resource_code = ?", { code })
        .at(0)["content"]
        .toText();
}

QStringList ClassWork::unsent() const
{
    return codesIn(rows("SELECT resource_code FROM resources_results"
                        " JOIN resources_assigned USING (resource_code)"
                        " WHERE posted_at IS NULL ORDER BY updated_at"));
}

QString ClassWork::unsentResult(const QString& code) const
{
    const auto found
        = rows("SELECT content FROM resources_results JOIN resources_assigned USING (resource_code)"
               " WHERE resource_code = ? AND posted_at IS NULL",
            { code });
    return found.at(0)["content"].toText();
}

void ClassWork::confirm(const QString& code, const QString& result)
{
    // Matching the content too keeps newer work waiting: if result 1 was sent and 2 was stored
    // meanwhile, no row matches and posted_at stays NULL.
    change("UPDATE resources_results SET posted_at = ? WHERE resource_code = ? AND content = ?",
        { DBUtil::stringifyUTCDate(), code, result });
}

} // namespace books
