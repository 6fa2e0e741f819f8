/*
 * Carries the one file, or the whole index, that an event about a package concerns.
 */
#pragma once

#include "books/ZARNObjectArchive.h"
#include "runtime/events/Event.h"

namespace books {

// Tells how far the reading or writing of a package has come.
class ZARNEventFile : public runtime::Event {
public:
    static constexpr auto LOAD_PROGRESS = "LOAD_PROGRESS";
    static constexpr auto LOAD_COMPLETE = "LOAD_COMPLETE";
    static constexpr auto CREATE_PROGRESS = "CREATE_PROGRESS";
    static constexpr auto CREATE_COMPLETE = "CREATE_COMPLETE";
    static constexpr auto EXTRACTION_COMPLETE = "EXTRACTION_COMPLETE";
    static constexpr auto SELECT_FILE = "SELECT_FILE";

    using Event::Event;
    // Calls new itself, since std::make_unique can't reach the private copy constructor.
    std::unique_ptr<Event> clone() const override { return std::unique_ptr<Event>(new ZARNEventFile(*this)); }

    ZARNObjectFile file;
    // Filled by the engine for LOAD_COMPLETE; ZARNClassLibraries moves it out.
    ZARNObjectArchive archive;

private:
    ZARNEventFile(const ZARNEventFile&) = default;
};

} // namespace books
