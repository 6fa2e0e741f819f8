/*
 * Stacks a backdrop, the reader screen and its mediator in the root view, handing the mediator its
 * screen before either is added; a second disposal finds no mediator and does nothing.
 */
#include "engine/viewer/tabroReader.h"

#include "runtime/components/Plate.h"

using namespace runtime;

namespace engine {

void tabroReader::created()
{
    make<Plate>(theme::Backdrop)->fillParent();
    _mediator = std::make_shared<BookViewerMediator>();
    auto screen = std::make_shared<BookViewerView>();
    _mediator->setBookViewer(screen);
    screen->fillParent();
    add(screen);
    add(_mediator);
}

void tabroReader::dispose()
{
    if (!_mediator)
        return;
    _mediator->dispose();
    _mediator->removeFromParent();
    _mediator = nullptr;
}

} // namespace engine
