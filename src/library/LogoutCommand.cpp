/*
 * Removes the product list and then the stored user, and announces the outcome from the second
 * step. When the list can't be removed, the user stays stored and the logout counts as failed.
 */
#include "library/LogoutCommand.h"

#include "library/ApplicationFacade.h"
#include "library/NotificationList.h"
#include "library/ProductProxy.h"
#include "library/UserProxy.h"

namespace library {

void LogoutCommand::process()
{
    auto& facade = ApplicationFacade::getInstance();
    startSequence("LogoutCommand",
        {
            [products = facade.retrieveProxy<ProductProxy>()](Sequencer& sequencer) {
                if (products->products() && !products->removeProductsData())
                    return sequencer.stepFailed();
                sequencer.stepOk();
            },
            [this, users = facade.retrieveProxy<UserProxy>()](Sequencer& sequencer) {
                // A user who is still stored would be signed in again at the next start.
                const bool loggedOut = sequencer.isSuccess() && users->removeUser();
                // Reached after a failed first step too, where removeUser() is not called.
                sendNotification(
                    loggedOut ? NotificationList::LOGOUT_SUCCESS : NotificationList::LOGOUT_FAILED);
                finish(sequencer);
            },
        });
}

} // namespace library
