#pragma once

#include "engine/requests/Autosave.h"

namespace engine {

class ZoomEditButton;

// Keeps what the user writes in the boxes of a page, each in a resource of its own. The boxes go when the
// page is turned, this stays: what couldn't be stored by then is tried again.
class PageNotes {
public:
    explicit PageNotes(runtime::View& viewer);

    void open(std::vector<std::shared_ptr<ZoomEditButton>> boxes); // which get what is stored for them
    void close();

private:
    runtime::Value ask(const runtime::EventType& question, std::initializer_list<runtime::Value::Entry> info);
    runtime::Value find(
        const runtime::Value& target); // the resource that keeps the note; none yet: undefined
    bool store(const runtime::Value& target, const runtime::Value& note);
    void changed(const ZoomEditButton& written);
    runtime::Value written() const;

    runtime::View& _viewer;
    std::vector<std::shared_ptr<ZoomEditButton>> _boxes;
    Autosave _saving; // its place is a list of resources, and the work a list of what is written at them
};

} // namespace engine
