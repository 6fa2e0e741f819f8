/*
 * Asks for the collections linked to the book. If there are some, the assets of their resources
 * are looked up before the list is returned; if there are none, the learning types are the answer.
 */
#include "engine/requests/CollectionsBarRequest.h"

namespace engine {

void CollectionsBarRequest::start()
{
    askMaybe(Ask::GET_LINKS, { { "target", request()["target"] }, { "resource_type", "collection" } },
        [this](const Value& collections) {
            if (!collections.isNothing())
                return addAssets(collections);
            askLearningTypes({ { "book_id", request()["book_id"] }, { "orderCount", true } },
                [this](const Value& types) { finish(types); });
        });
}

void CollectionsBarRequest::addAssets(const Value& collections)
{
    const auto step = [this](Value collection, const Next& next) {
        const auto id = collection["resource_id"];
        askMaybe(Ask::RESOURCE_REQUEST, { { "resource", id }, { "callback", callback() } },
            [=](const Value& rows) mutable {
                const auto assets = rows.at(0)["assets"];
                // Missing assets are written as null, so the key is there either way.
                collection.set("assets", assets.isNothing() ? nullptr : assets);
                next();
            });
    };
    // Finishes after the last step, when the lookups have been answered.
    forEach(collections, step, [=, this] { finish(collections); });
}

} // namespace engine
