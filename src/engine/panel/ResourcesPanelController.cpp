/*
 * Asks for what the resources panel shows and turns each answer into an event that a listener can
 * hand to the view. The methods only register requests; all answers come back through
 * setRequestResponce, which tells them apart by the class of the request. The chapters take two
 * requests in a row, and the sections of the first wait in _sections for the second.
 */
#include "engine/panel/ResourcesPanelController.h"

#include "engine/requests/ReadyToUseGetRequest.h"
#include "engine/requests/ReadyToUseSetRequest.h"
#include "engine/requests/ResourcesFilterRequest.h"
#include "engine/requests/ResourcesPanelTreeRequest.h"
#include "engine/requests/ResourcesPanelTypesRequest.h"

using runtime::Value;

namespace engine::panel {

using Tell = BookApplicationEvent;

void ResourcesPanelController::viewReady()
{
    registerRequest<ResourcesPanelTypesRequest>(
        Value::object({ { "book_id", Value::list({ _config["book_id"] }) } }));
    registerRequest<ResourcesPanelTreeRequest>(Value::object(
        { { "target_id", _config["book_resource_id"] }, { "hasBookParts", _config["hasBookParts"] } }));
    getReadyToUse();
}

// Favorites are found by another request, which is given only the learning types and the search
// text of the filter.
void ResourcesPanelController::getResources(Value filter)
{
    if (filter["favorites"].toBool())
        return getFavorites(filter);
    filter.set("hasBookParts", _config["hasBookParts"]);
    registerRequest<ResourcesFilterRequest>(filter);
}

void ResourcesPanelController::getFavorites(const Value& filter)
{
    registerRequest<ReadyToUseGetRequest>(Value::object(
        { { "resource_type_id", resourceType::Favorites }, { "learning_types", filter["learning_types"] },
            { "search_text", filter["search_text"] }, { "excludeTypes", "page" } }));
}

// Asks for the rows of the collection held in data(), so that has to be set first.
void ResourcesPanelController::load()
{
    getResources(Value::object({ { "target", data()["resource_id"] }, { "resolve_links", false } }));
}

void ResourcesPanelController::getReadyToUse()
{
    registerRequest<ReadyToUseGetRequest>();
}

void ResourcesPanelController::addReadyToUse(const Value& info)
{
    changeReadyToUse("add", info["items"]);
}

void ResourcesPanelController::removeReadyToUse(const Value& info)
{
    changeReadyToUse("remove", info["items"]);
}

void ResourcesPanelController::changeReadyToUse(const char* action, const Value& items)
{
    registerRequest<ReadyToUseSetRequest>(Value::object({ { "action", action }, { "items", items } }));
}

void ResourcesPanelController::setRequestResponce(ITabroRequest& request)
{
    // Favorites are sent as a search result, so the panel lists them like any other rows. A change
    // of the drawer is only announced; its new rows have to be asked for with getReadyToUse().
    const auto& data = request.data();
    if (const auto* search = dynamic_cast<ResourcesFilterRequest*>(&request))
        sendResult(search->isOfCollection() ? CollectionResult : Tell::RESOURCES_FILTER_RESULT, data);
    else if (const auto* list = dynamic_cast<ReadyToUseGetRequest*>(&request))
        sendResult(list->isFavorites() ? Tell::RESOURCES_FILTER_RESULT : Tell::READYTOUSE_RESULT, data);
    else if (dynamic_cast<ResourcesPanelTypesRequest*>(&request))
        sendResult(Tell::RESOURCES_TYPES_RESULT, data);
    else if (dynamic_cast<ResourcesPanelTreeRequest*>(&request))
        takeSections(request.request(), data);
    else if (dynamic_cast<ReadyToUseSetRequest*>(&request))
        dispatch(DrawerChanged);
}

// First those of the book, then the links between them.
void ResourcesPanelController::takeSections(const Value& parameters, const Value& rows)
{
    // A list as target_id marks the second answer, as the first request carries the single id from
    // the configuration. If the book has sections 4, 7 and 9, the second request asks for [4, 7,
    // 9], and its rows go out as the nesting, together with the sections kept until then.
    if (parameters["target_id"].isList())
        return sendResult(Tell::RESOURCES_TREE_RESULT,
            Value::object({ { "sections", std::exchange(_sections, {}) }, { "nesting", rows } }));
    _sections = rows;
    auto ids = Value::list();
    for (const auto& section : rows.items())
        ids.append(section["resource_id"]);
    registerRequest<ResourcesPanelTreeRequest>(Value::object({ { "target_id", ids } }));
}

} // namespace engine::panel
