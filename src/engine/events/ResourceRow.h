#pragma once

#include "runtime/values/Value.h"

namespace engine {

// A resource comes as a row of its own, whose `id` is its, or as that of a link to it, which has its
// `resource_id` and, as `id`, that of the link.
runtime::Value resourceIdOf(const runtime::Value& row);

// What opens it. Whoever plays a resource writes into this, and not into the row.
runtime::Value playOf(const runtime::Value& row);

// Whether the user may delete it: the row is that of a resource which the user has made.
bool isOwnResource(const runtime::Value& row);

} // namespace engine
