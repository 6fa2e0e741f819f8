#pragma once

#include "books/DBAccess.h"
#include "runtime/events/FrameClock.h"

namespace books {

// The reader host's access to the resource database. It answers the engine's requests and saves what the
// user makes into the user's files, three seconds after the first change.
//
// Where the parameters have a `callback`, that gets the answer in place of the caller.
class DBManager : public DBAccess {
public:
    DBManager(const Session& sessionData, QString userDataFolder)
        : _sessionData(sessionData)
        , _userDataFolder(std::move(userDataFolder))
    {
    }

    // Parameters: resource.
    void getResourceByID(const Answer& caller, const runtime::Value& params, bool withAssets = true);
    // Parameters: target, resource_type, user, learning_type, search_text, remove_duplicate,
    // checkMissingAssets, exclude_resource_type, order.
    void getLinkedResourcesByTargets(const Answer& caller, const runtime::Value& params);
    // Parameters: learning_type_id, exclude_learning_type_id, resource_type_id, exclude_resource_type_id,
    // search_text, user_id, resource_code. Without any of them the caller gets null.
    void getResources(const Answer& caller, const runtime::Value& params);
    runtime::Value resourceMissingAssets(const runtime::Value& resource);
    runtime::Value getCodeFromResource(const runtime::Value& resource);

    void addResource(const Answer& caller, const runtime::Value& params, const Session& session);
    void updateResource(const Answer& caller, const runtime::Value& params, const Session& session);
    // Only what the session's user owns. `cascade` also removes what the user has placed in it.
    void removeResource(
        const Answer& caller, const runtime::Value& resource, const Session& session, bool cascade = false);
    // Changes order, details and new_target_id of the user's links that match target_id, resource_id and
    // id, as far as they are given. These two answer only to a callback.
    void updateLink(const runtime::Value& params, const Session& session);
    void removeLink(const runtime::Value& params, const Session& session);

    // Nothing is written when something can't be read: the files keep what they hold.
    void saveUserData(qint64 user);
    void dispose(); // without saving

protected:
    void userDataChanged() override;

private:
    void saveAside();
    void saved(const QString& error);
    runtime::Value remove(
        Transaction& changes, const runtime::Value& resource, const Session& session, bool cascade);
    void removePlacedIn(Transaction& changes, const runtime::Value& resource, const Session& session);
    void removeDrawings(Transaction& changes, const runtime::Value& annotationSet, const Session& session);

    Session _sessionData;
    QString _userDataFolder;
    runtime::Timer _saveTimer{ [this] {
        saveAside();
    } };
    std::shared_ptr<runtime::Owner> _saving; // a worker writes the files
};

} // namespace books
