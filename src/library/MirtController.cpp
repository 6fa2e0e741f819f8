/*
 * Ties commands to notifications: the observer registered for a name makes and executes a fresh
 * command each time.
 */
#include "library/MirtController.h"

#include "library/MirtCommand.h"
#include "library/MirtView.h"

namespace library {

MirtController& MirtController::getInstance()
{
    static MirtController controller;
    return controller;
}

MirtController::MirtController()
    : _view(MirtView::getInstance())
{
}

void MirtController::registerCommand(const QString& name, CommandFactory makeCommand)
{
    // Removes just the controller's own observer, so mediators interested in the same name stay.
    // Without this the old command would run as well.
    _view.removeObserver(name, this);
    _view.registerObserver(
        name, this, [makeCommand = std::move(makeCommand)](const Notification& notification) {
            makeCommand()->execute(notification);
        });
}

void MirtController::removeAllCommands()
{
    _view.removeObservers(this);
}

} // namespace library
