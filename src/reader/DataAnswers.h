#pragma once

#include "books/DBManager.h"

namespace reader {

// Answers the engine's questions about the open book from the resource database, each while it is being sent.
void answerDataRequests(runtime::EventDispatcher& engine, const runtime::Owner& listener,
    const std::shared_ptr<books::DBManager>& database, const books::Session& session);

} // namespace reader
