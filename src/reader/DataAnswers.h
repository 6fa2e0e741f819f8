#pragma once

#include "books/DBManager.h"
#include "books/DBManagerV2.h"

namespace reader {

struct OpenBook {
    std::shared_ptr<books::DBManager> dataManager;
    std::shared_ptr<books::DBManagerV2> dataManagerV2; // the engine's own
    runtime::Value currentBook; // the item of the shelf
    books::Session session;
    bool isTeacher = false;
};

// Answers the engine's questions about the open book, each while it is being sent.
void answerDataRequests(
    runtime::EventDispatcher& engine, const runtime::Owner& listener, const OpenBook& book);

} // namespace reader
