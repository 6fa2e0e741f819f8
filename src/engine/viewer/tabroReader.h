#pragma once

#include "engine/viewer/BookViewerMediator.h"

namespace engine {

// The root of the book viewer: the reader screen and, above it, what the screen opens. It has them once it is
// created, before others hear of that.
class tabroReader : public runtime::View {
public:
    const std::shared_ptr<BookViewerMediator>& mediator() const { return _mediator; }
    void dispose();

protected:
    void created() override;

private:
    std::shared_ptr<BookViewerMediator> _mediator;
};

} // namespace engine
