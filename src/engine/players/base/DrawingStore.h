#pragma once

#include "engine/requests/Autosave.h"
#include "engine/requests/RequestController.h"

namespace engine {

// Reads and writes the user's drawing over what a controller shows; there is one for each annotation set.
class DrawingStore {
public:
    explicit DrawingStore(RequestController& controller)
        : _controller(controller)
    {
    }

    void select(const runtime::Value& set) { _selected = set; } // its number; counts from the next load on
    const runtime::Value& selected() const { return _selected; }

    void load(const runtime::Value& resource); // comes as DrawingToolsDataRequest
    const runtime::Value& place() const { return _place; } // of the one that was loaded last
    bool hasLoaded(const runtime::Value& resource) const; // and no other since
    void save(const runtime::Value& place, const runtime::Value& document, Autosave::Answer answer = {});

private:
    runtime::Value placeOf(const runtime::Value& resource) const;

    RequestController& _controller;
    runtime::Value _selected;
    runtime::Value _place; // { target, order }; none before the first one
};

} // namespace engine
