#pragma once

#include "engine/viewer/tabroReader.h"

namespace engine {

// Holds the book viewer.
class ReaderView : public runtime::View {
public:
    ReaderView();
    // None before the viewer is created.
    const std::shared_ptr<BookViewerMediator>& componentMediator() const { return _component->mediator(); }
    void dispose();

private:
    std::shared_ptr<tabroReader> _component;
};

} // namespace engine
