/*
 * Holds the open book's configuration, favourites and annotation sets, and sends events when they
 * change. Its methods register requests, and the answers come back through setRequestResponce,
 * which stores them or asks for the list afresh. The configuration has to arrive before the
 * annotation sets can be read, because their request needs its book_resource_id. Two flags carry
 * what a removal or renaming has changed over to the next selectAnnotationList, which uses them
 * up.
 */
#include "engine/core/ResourcesController.h"

#include "engine/requests/AnnotationsListAddRequest.h"
#include "engine/requests/AnnotationsListEditRequest.h"
#include "engine/requests/AnnotationsListRequest.h"
#include "engine/requests/BootstrapDataRequest.h"
#include "engine/requests/ReadyToUseGetRequest.h"
#include "engine/requests/ReadyToUseSetRequest.h"
#include "engine/text/TitleOrder.h"

using runtime::Value;

namespace engine {

using Tell = BookApplicationEvent;

void ResourcesController::getConfig()
{
    registerRequest<BootstrapDataRequest>();
}

void ResourcesController::setRequestResponce(ITabroRequest& request)
{
    const auto& data = request.data();
    if (dynamic_cast<BootstrapDataRequest*>(&request)) {
        _config = data;
        sendResult(Tell::BOOTSTRAP_DATA_RESULT, data);
    } else if (dynamic_cast<ReadyToUseGetRequest*>(&request)) {
        takeFavorites(data);
    } else if (dynamic_cast<ReadyToUseSetRequest*>(&request)) {
        // The answer isn't merged into _favorites; reading the list again brings the ids of new
        // links.
        getFavorites();
    } else if (dynamic_cast<AnnotationsListRequest*>(&request)) {
        takeAnnotationSets(data);
    } else if (dynamic_cast<AnnotationsListAddRequest*>(&request)) {
        // Nothing was stored: the request goes back as it was sent, so that the same name can be
        // tried again.
        if (data.isNothing())
            return void(dispatch(AnnotationSetNotAdded, request.request()));
        // Has to precede the selection, which looks the id up in this list.
        _annotationSets.append(data);
        selectAnnotationList(data["id"]);
    } else if (dynamic_cast<AnnotationsListEditRequest*>(&request)) {
        _hasListChanged = true;
        getAnnotationsList();
    }
}

// ---- Opening

void ResourcesController::playResource(Value play)
{
    // A link names its resource in resource_id, a resource's own row in id: { id: 90, resource_id:
    // 7 } and { id: 7 } both ask about 7.
    play.set("isFavorite", isFavorite(play[play["resource_id"].isTruthy() ? "resource_id" : "id"]));
    if (const auto* player = playerFor(_players, play))
        dispatch(BookApplicationEvent(player->request, play));
}

// ---- Favourites

void ResourcesController::getFavorites()
{
    registerRequest<ReadyToUseGetRequest>(Value::object({ { "resource_type_id", resourceType::Favorites } }));
}

void ResourcesController::addFavorite(int resource)
{
    if (!isFavorite(resource))
        changeFavorites("add", Value::object({ { "resource_id", resource } }));
}

void ResourcesController::removeFavorite(int resource)
{
    // Removal goes by the id of the link, not of the resource, hence the value from the map.
    if (isFavorite(resource))
        changeFavorites("remove", Value::object({ { "id", _favorites.at(resource) } }));
}

void ResourcesController::changeFavorites(const char* action, const Value& item)
{
    registerRequest<ReadyToUseSetRequest>(Value::object({ { "resource_type_id", resourceType::Favorites },
        { "items", Value::list({ item }) }, { "action", action } }));
}

void ResourcesController::checkFavorite(const Value& info) const
{
    info["callback"].call({ isFavorite(info["resource_id"]) });
}

bool ResourcesController::isFavorite(const Value& resource) const
{
    return _favorites.contains(resource.toInt());
}

void ResourcesController::takeFavorites(const Value& rows)
{
    _favorites.clear();
    for (const auto& row : rows.items())
        _favorites.emplace(row["resource_id"].toInt(), row["id"]); // the first link of a resource counts

    auto sorted = rows.items();
    sortByTitle(sorted);
    // Missing rows are passed on as null, not as an empty list.
    sendResult(Tell::FAVORITES_CHANGED, rows.isNothing() ? Value(nullptr) : Value::list(std::move(sorted)));
}

// ---- Annotation sets

void ResourcesController::getAnnotationsList()
{
    if (_config.isNothing())
        getConfig(); // its arrival asks for the list again
    else
        registerRequest<AnnotationsListRequest>(_config["book_resource_id"]);
}

void ResourcesController::takeAnnotationSets(const Value& sets)
{
    _annotationSets = sets;
    // The maximum never falls, so with ids 0, 3 and 5 the next set gets 6, even after 5 has been
    // removed.
    for (const auto& set : sets.items())
        _largestSet = std::max(_largestSet, set["id"].toNumber());
    selectAnnotationList(std::isnan(_selectedSet) ? 0 : _selectedSet);
}

void ResourcesController::selectAnnotationList(const Value& id)
{
    // Both flags are cleared even when nothing is announced, or they would affect a later,
    // unrelated selection.
    const bool preventsSaving = std::exchange(_preventsSaving, false);
    const bool hasListChanged = std::exchange(_hasListChanged, false);
    // NAN equals nothing, so the first call gets past this.
    if (id.toNumber() == _selectedSet && !hasListChanged)
        return;

    for (auto set : _annotationSets.items()) {
        set.remove("selected");
        if (set["id"].toNumber() != id.toNumber())
            continue;
        _selectedSet = id.toNumber();
        set.set("selected", true);
    }
    dispatch(BookApplicationEvent(Tell::ANNOTATION_LIST_CHANGED,
        Value::object({ { "data", _annotationSets }, { "selectedId", _selectedSet },
            { "preventSaving", preventsSaving } })));
}

void ResourcesController::addAnnotationSet(Value info)
{
    info.set("target", _config["book_resource_id"]);
    // Counted up for each try: if 6 can't be stored, the next try goes out as 7.
    info.set("id", ++_largestSet);
    info.set("user_id", _config["user_id"]);
    registerRequest<AnnotationsListAddRequest>(info);
}

void ResourcesController::renameAnnotationSet(Value info)
{
    auto set = annotationSet(info["id"]);
    // Stops for the first set, which has no resource_id, and for an id that isn't in the list.
    if (set["resource_id"].isNothing())
        return;
    set.set("name", info["name"]);
    info.set("resource_id", set["resource_id"]);
    info.set("action", "rename");
    registerRequest<AnnotationsListEditRequest>(info);
}

// With the selected set go the drawings in view; those of another set stay and are saved before the list is
// read.
void ResourcesController::removeAnnotationSet(Value info)
{
    const auto set = annotationSet(info["id"]);
    if (set["resource_id"].isNothing())
        return;
    info.set("resource_id", set["resource_id"]);
    info.set("action", "remove");
    if (set["id"].toNumber() == _selectedSet) {
        // Set ahead of the request: once the list is back, takeAnnotationSets selects 0 and the
        // event carries preventSaving.
        _selectedSet = 0;
        _preventsSaving = true;
    }
    registerRequest<AnnotationsListEditRequest>(info);
}

// The first of them always exists and isn't stored.
Value ResourcesController::annotationSet(const Value& id) const
{
    const auto& sets = _annotationSets.items();
    const auto found = std::find_if(
        sets.begin(), sets.end(), [&](const Value& set) { return set["id"].toNumber() == id.toNumber(); });
    return found == sets.end() ? Value() : *found;
}

} // namespace engine
