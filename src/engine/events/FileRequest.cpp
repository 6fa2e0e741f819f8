/*
 * Asks for files through the general question, and picks a resource's asset by its use.
 */
#include "engine/events/FileRequest.h"

#include "engine/events/Ask.h"
#include "engine/events/BookApplicationEvent.h"

#include <algorithm>

using namespace runtime;

namespace engine {

void requestFile(
    EventDispatcher& view, const char* key, const Value& file, std::function<void(const Value& source)> take)
{
    // The key says what the file value is, so the info is { path: … } or { asset: … }, and the
    // callback joins it in ask.
    ask(view, BookApplicationEvent::FILE_REQUEST, Value::object({ { key, file } }), std::move(take));
}

// The direction of the iterators decides which match wins: if assets 0 and 2 have the same use,
// assetOf gives 0 and lastAssetOf gives 2.
template <class Iterator>
static Value assetFor(const QString& use, Iterator begin, Iterator end)
{
    const auto found
        = std::find_if(begin, end, [&](const Value& asset) { return asset["use"].toText() == use; });
    return found == end ? Value() : *found;
}

Value assetOf(const Value& resource, const QString& use)
{
    const auto& assets = resource["assets"].items();
    return assetFor(use, assets.begin(), assets.end());
}

Value lastAssetOf(const Value& resource, const QString& use)
{
    const auto& assets = resource["assets"].items();
    return assetFor(use, assets.rbegin(), assets.rend());
}

} // namespace engine
