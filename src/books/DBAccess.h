#pragma once

#include "books/Conditions.h"
#include "runtime/events/EventDispatcher.h"

namespace books {

// Who writes: the owner of new rows, and the book they belong to.
struct Session {
    qint64 user_id = 0;
    qint64 book_id = 0;
    qint64 book_resource_id = 0;
};

// Takes the answer to a request: as a rule it sets the request's data, which completes it.
using Answer = std::function<void(const runtime::Value& data)>;

// What the host's and the engine's access to the resource database have in common. All of it runs on the
// interface thread, and every answer has been given when a call returns.
//
// Rows are lists of objects keyed by column name, null when nothing is found or the query fails. They
// come in the order of the book, in which the import has numbered them.
class DBAccess : public runtime::EventDispatcher {
public:
    static constexpr auto CONNECT = "connect";
    static constexpr auto ERROR = "error"; // with the reason as info

    // Opens the file and sends CONNECT or ERROR before it returns.
    void setDatabase(const QString& file);

    // These three give an object with the rows as `data`; the last two give undefined on failure.
    void getLinksByResourceId(const runtime::Value& resource, const Answer& result, const Answer& fault);
    runtime::Value getResourceData(const runtime::Value& resource);
    runtime::Value getResourceAssets(const runtime::Value& resource);

    // The settings resources placed under the book that have assets for that type of settings, and of
    // their assets only those. Always a list.
    void getSettingsByType(const Answer& caller, const QString& type, const runtime::Value& bookResource);
    void getAssetsFromResourceCode(const Answer& caller, const QString& code);
    // Every learning type, or those of the resources placed in a book. These can be counted (`cont`) and
    // then come with the rarest first.
    void getResourceLearningTypes(
        const Answer& caller, const runtime::Value& book = {}, bool orderCount = false);
    void getLearningTypeAssets(const Answer& caller, const runtime::Value& learningType);

    void addLink(const Answer& caller, const runtime::Value& params, const Session& session);

protected:
    // Called after every change to what the user's files hold.
    virtual void userDataChanged() { }
    // Makes changes that belong together. Answers what `make` does, which is a number above 0 when something
    // has changed; null when any of them fails, and then none is made.
    runtime::Value change(const std::function<runtime::Value(Transaction&)>& make);

    runtime::Value rows(const QString& sql, const Database::Values& values = {});
    runtime::Value resourceById(const runtime::Value& id);
    runtime::Value assetsOf(const runtime::Value& resource);
    void addAssets(const runtime::Value& rows, const char* idColumn);

    // Links with the fields of the resources they place. The filters that both kinds of access know are
    // target, resource_type, learning_type and search_text.
    static Conditions linkFilters(const runtime::Value& params);
    runtime::Value linkedResources(const Conditions& conditions, bool removeDuplicate);

    // The new resource's id, or null. It is placed where the parameters say, and what was found out about it
    // is written into them.
    runtime::Value insertResource(runtime::Value params, const Session& session, const runtime::Value& code,
        const runtime::Value& assets = {});

    // How many rows were changed; null on failure. Of the columns those are set that the parameters have.
    runtime::Value changeResource(const runtime::Value& params, const std::vector<const char*>& columns);
    // 1, or nothing unless the session's user owns the row.
    static runtime::Value deleteResource(
        Transaction& changes, const runtime::Value& id, const Session& session);

    Database _database;

private:
    friend class ClassWork; // keeps tables of its own here

    runtime::Value result(const QString& sql, const runtime::Value& id);
    void findTypeId(runtime::Value& params, const QString& type);
    runtime::Value insertLink(
        Transaction& changes, const runtime::Value& params, const Session& session, const QString& now);
};

// A key that is there counts even when its value is null: it makes an empty column.
runtime::Value given(
    const runtime::Value& params, const char* key, const runtime::Value& otherwise = nullptr);

QString newResourceCode();

} // namespace books
