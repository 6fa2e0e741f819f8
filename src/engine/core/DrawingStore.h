#pragma once

#include "engine/requests/RequestController.h"

namespace engine {

// The user's drawing over what a controller shows; there is one for each annotation set. It is saved where it
// was loaded from, whatever is shown and selected by then.
class DrawingStore {
public:
    explicit DrawingStore(RequestController& controller)
        : _controller(controller)
    {
    }

    void select(const runtime::Value& set) { _selected = set; } // its number; counts from the next load on
    const runtime::Value& selected() const { return _selected; }

    // Comes as DrawingToolsDataRequest; a saved one as DrawingToolsSetDataRequest.
    void load(const runtime::Value& resource);
    bool save(const runtime::Value& document); // false: there is nothing that it belongs to

private:
    RequestController& _controller;
    runtime::Value _selected;
    runtime::Value _place; // { target, order } of the drawing in view
};

} // namespace engine
