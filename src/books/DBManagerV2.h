#pragma once

#include "books/DBAccess.h"

#include <QSet>

namespace books {

// The engine's own access to the resource database. Rows are returned, and also given to the callback
// when there is one. Nothing written here is saved before the host saves the next time.
class DBManagerV2 : public DBAccess {
public:
    // Parameters: id, user_id, book_id, resource_id, target_id, order; without any of them null.
    runtime::Value getLinks(const runtime::Value& params, const Answer& callback = {});
    // Parameters: id, includeAsset (unless false).
    runtime::Value getResourceByID(const runtime::Value& params, const Answer& callback = {});
    // Parameters: target, resource_type, user, learning_type, search_text, remove_duplicate, and
    // includeAssets, which puts the assets under `asset`.
    runtime::Value getLinkedResourcesByTargets(const runtime::Value& params, const Answer& callback = {});
    // Parameters: learning_type_id, resource_type_id, search_text, user; without any of them null. Then
    // also book_id and includeAssets.
    runtime::Value getResources(const runtime::Value& params, const Answer& callback = {});
    // Nothing is ever missing.
    runtime::Value resourceMissingAssets(const runtime::Value& params) { return nullptr; }
    // Adds the ids of all resources below this one to the list, depth first.
    runtime::Value getResourceTree(const runtime::Value& resource, runtime::Value list);

    void addResource(const Answer& caller, const runtime::Value& params, const Session& session);
    void updateResource(const Answer& caller, const runtime::Value& params, const Session& session);
    void removeResource(const runtime::Value& resource, const Session& session, const Answer& callback = {});

    void dispose();

private:
    std::vector<double> placedIn(double resource);
    void addAssetsWhereAny(const runtime::Value& rows, const char* idColumn);
};

} // namespace books
