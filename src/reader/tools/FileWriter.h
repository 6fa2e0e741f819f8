#pragma once

#include "runtime/events/EventDispatcher.h"

namespace reader {

// Writes one of the user's files on a worker thread.
struct FileWriter {
    static constexpr auto PREFIX = "userfile:/";

    runtime::Value data; // bytes; nothing happens without them or the destination
    QString destination; // <storage>/userfiles/<identifier>/<name>
    runtime::EventDispatcher* caller = nullptr; // an engine::Answerable; once it is gone nobody is answered
    runtime::Value callback; // a function that gets the answer in place of the caller

    std::shared_ptr<void> ticket; // kept until somebody is answered

    // Answers "userfile:/<identifier>/<name>" once the file is there, null when it can't be written.
    void write() const;
};

} // namespace reader
