#pragma once

#include "runtime/events/EventDispatcher.h"

namespace engine {

// Asks the reader host, from a view, for a file by its "path" in the application's data or by its "asset"
// row. The answer comes before this returns: an address, the bytes, or null for a file that isn't there.
// Where nobody hears the question, none comes.
void requestFile(runtime::EventDispatcher& view, const char* key, const runtime::Value& file,
    std::function<void(const runtime::Value& source)> take);

// The first or the last of a resource's `assets` for a use, or undefined.
runtime::Value assetOf(const runtime::Value& resource, const QString& use);
runtime::Value lastAssetOf(const runtime::Value& resource, const QString& use);

} // namespace engine
