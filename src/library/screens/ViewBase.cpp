/*
 * Registers a screen's mediator once the screen is created and removes it when the screen is
 * deactivated. Just the name is kept here, and it is empty for a screen without a mediator.
 */
#include "library/screens/ViewBase.h"

#include "library/ApplicationFacade.h"

namespace library {

ViewBase::ViewBase()
{
    listen(runtime::view::CreationComplete, this, &ViewBase::onCreationComplete);
    listen(runtime::screen::Deactivate, this, &ViewBase::removeMediator);
}

ViewBase::~ViewBase() = default;

void ViewBase::onCreationComplete()
{
    if (const auto mediator = makeMediator()) {
        _mediator = mediator->name();
        ApplicationFacade::getInstance().registerMediator(mediator);
    }
}

void ViewBase::removeMediator()
{
    // The name is emptied before the facade is called, so a second removal finds nothing to do.
    if (!_mediator.isEmpty())
        ApplicationFacade::getInstance().removeMediator(std::exchange(_mediator, {}));
}

} // namespace library
