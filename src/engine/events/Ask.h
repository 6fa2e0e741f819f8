#pragma once

#include "runtime/events/EventDispatcher.h"

namespace engine {

// Asks, from a view, whoever above it answers the question; `info` takes the callback along. Most answers
// come before this returns. One that comes when the view has gone isn't taken.
void ask(runtime::EventDispatcher& view, const runtime::EventType& question, runtime::Value info,
    std::function<void(const runtime::Value& answer)> take);

} // namespace engine
