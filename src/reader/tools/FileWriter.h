#pragma once

#include "runtime/events/EventDispatcher.h"

namespace reader {

// Writes one of the user's files on a worker thread.
struct FileWriter {
    static constexpr auto PREFIX = "userfile:/";

    runtime::Value data; // bytes; nothing happens without them
    QString destination; // <storage>/userfiles/<identifier>/<name>
    std::shared_ptr<runtime::EventDispatcher> caller; // an engine::Answerable that sent the question
    runtime::Value callback; // a function that gets the answer in place of the caller

    // Answers "userfile:/<identifier>/<name>" once the file is there, null when it can't be written.
    void write() const;
};

} // namespace reader
