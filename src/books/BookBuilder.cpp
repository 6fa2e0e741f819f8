/*
 * Numbers the rows of one book as they are added and ties the user's links to resources by code.
 * Three counters hold the last id given for resources, assets and links, so the order of calls
 * decides the ids. Resources have to be added before the user's links that name them.
 */
#include "books/BookBuilder.h"

#include <algorithm>
#include <limits>

namespace books {

BookBuilder::BookBuilder(
    std::vector<LearningTypeRow> learningTypes, std::vector<ResourceTypeRow> resourceTypes)
{
    for (const auto& type : learningTypes) {
        if (!type.resource)
            continue;
        _lastResource = std::max(_lastResource, type.resource->id);
        for (const auto& asset : type.resource->assets)
            _lastAsset = std::max(_lastAsset, asset.id);
    }
    _rows.learning_types = std::move(learningTypes);
    _rows.resource_types = std::move(resourceTypes);
}

qint64 BookBuilder::addResource(ResourceRow row)
{
    row.id = ++_lastResource;
    _rows.resources.push_back(std::move(row));
    return _lastResource;
}

qint64 BookBuilder::addNamedResource(ResourceRow row, const QString& label)
{
    // Notes the id that addResource() is about to give. This has to come first, since the row is
    // moved away below.
    if (!row.resource_code.isEmpty()) // an empty one names nothing
        _named.insert(row.resource_code, { _lastResource + 1, row.resource_type_id, label });
    return addResource(std::move(row));
}

AssetRow BookBuilder::makeAsset(const QString& filename, const QString& use)
{
    AssetRow asset;
    asset.id = ++_lastAsset;
    asset.filename = filename;
    asset.use = use;
    return asset;
}

// The reference stays good while more links are added, as a deque doesn't move its elements, so
// the caller can fill in the rest.
LinkRow& BookBuilder::addLink(qint64 resource, qint64 target, double order)
{
    auto& link = _rows.links.emplace_back();
    link.id = ++_lastLink;
    link.resource_id = resource;
    link.target_id = target;
    link.order = order;
    return link;
}

const BookBuilder::Named* BookBuilder::find(const QString& code) const
{
    const auto found = _named.constFind(code);
    return found != _named.constEnd() ? &*found : nullptr;
}

qint64 BookBuilder::idOf(const QString& code) const
{
    const auto* named = find(code);
    return named ? named->id : 0;
}

void BookBuilder::addUserResource(ResourceRow row)
{
    for (auto& asset : row.assets)
        asset.id = ++_lastAsset;
    // One less, because addResource() counts up before it gives the id. With 5000 as the last id,
    // a row with 10000003 keeps its id, while one with 40 gets 5001. An id beyond the range of int
    // doesn't raise the counter, and its row gets the next free one.
    if (row.id <= std::numeric_limits<int>::max())
        _lastResource = std::max(_lastResource, row.id - 1);
    addNamedResource(std::move(row));
}

void BookBuilder::addUserLink(LinkRow row)
{
    row.id = ++_lastLink;
    // A code that this book doesn't know gives 0, and the row keeps the code for BookLoad.
    row.resource_id = idOf(row.resource_code);
    row.target_id = idOf(row.target_code);
    _rows.links.push_back(std::move(row));
}

} // namespace books
