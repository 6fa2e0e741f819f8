#pragma once

#include "engine/core/ReaderMediator.h"

namespace engine {

// Makes the book reader: its controller, its mediator and its view.
class ReaderFactory {
public:
    void setContainer(runtime::View& container) { _container = &container; }
    void createBookReader();
    const std::shared_ptr<ReaderMediator>& mediator() const { return _mediator; }
    void dispose(); // the mediator sends "DISPOSE_COMPLETE", at once or later

private:
    runtime::View* _container = nullptr;
    std::shared_ptr<ReaderMediator> _mediator;
};

} // namespace engine
