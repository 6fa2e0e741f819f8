/*
 * Gets the product list in one step and announces it in the next, which runs after a failure too.
 * The list and the error text are passed on in the sequencer's global values, under "products" and
 * "errorMsg".
 */
#include "library/LoadProductCommand.h"

#include "library/ApplicationFacade.h"
#include "library/NotificationList.h"
#include "library/ProductProxy.h"
#include "library/UserProxy.h"

namespace library {

void LoadProductCommand::process()
{
    // Compared by pointer in announce(), so another user object counts as somebody else.
    _user = ApplicationFacade::getInstance().currentUser;
    startSequence("LoadProductCommand",
        {
            [this](Sequencer& sequencer) { findProducts(sequencer); },
            [this](Sequencer& sequencer) { announce(sequencer); },
        });
}

void LoadProductCommand::findProducts(Sequencer& sequencer)
{
    auto& facade = ApplicationFacade::getInstance();
    const auto proxy = facade.retrieveProxy<ProductProxy>();

    const auto known = proxy->knownProducts();
    const bool isAdministrator = facade.currentUser && facade.currentUser->profil == UserProxy::PROFIL_ADMIN;
    // The service is asked when no list is known, even offline, and otherwise when there is a
    // network and the user is no administrator. An administrator's known list is never null, so he
    // gets the one kept on the device.
    if (!known || (facade.networkAvailable && !isAdministrator))
        return proxy->getProducts(facade.retrieveProxy<UserProxy>()->currentUser(), &sequencer);
    sequencer.global["products"] = known;
    sequencer.stepOk();
}

void LoadProductCommand::announce(Sequencer& sequencer)
{
    // Whoever is signed in now has asked for a list of his own.
    if (ApplicationFacade::getInstance().currentUser != _user)
        return finish(sequencer);

    if (sequencer.isSuccess()) {
        sendNotification(NotificationList::LOAD_PRODUCTS_SUCCESS, sequencer.global["products"]);
    } else {
        sendNotification(NotificationList::LOAD_PRODUCTS_FAILED, sequencer.global["errorMsg"]);
        // The books on the device can be read all the same.
        if (const auto known
            = ApplicationFacade::getInstance().retrieveProxy<ProductProxy>()->knownProducts())
            sendNotification(NotificationList::LOAD_PRODUCTS_SUCCESS, known);
    }
    finish(sequencer);
}

} // namespace library
