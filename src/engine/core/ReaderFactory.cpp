/*
 * Joins controller, mediator and view in the container, which must be set first; dispose() leaves
 * the teardown to the mediator.
 */
#include "engine/core/ReaderFactory.h"

namespace engine {

void ReaderFactory::createBookReader()
{
    _mediator = std::make_shared<ReaderMediator>(std::make_shared<ReaderController>());
    _container->add(_mediator);
    const auto view = std::make_shared<ReaderView>();
    view->fillParent();
    _mediator->setBookReaderView(view);
    _container->add(view);
}

void ReaderFactory::dispose()
{
    // A second call finds no mediator and does nothing.
    if (const auto mediator = std::exchange(_mediator, nullptr))
        mediator->dispose();
}

} // namespace engine
