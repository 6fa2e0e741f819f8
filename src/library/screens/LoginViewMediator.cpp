/*
 * Turns the view's connect event into a LOGIN notification and brings the outcome back as spinner
 * and message. Without a network it first asks the monitor again and resumes the same path when
 * the answer is good. The spinner follows the facade's count of logins under way, except during
 * that check, when it is switched on directly.
 */
#include "library/screens/LoginViewMediator.h"

#include "library/ApplicationFacade.h"
#include "library/LoginCommand.h"
#include "library/NetworkMonitor.h"
#include "library/NotificationList.h"
#include "library/screens/LoginView.h"

namespace library {

LoginViewMediator::LoginViewMediator(LoginView& view)
    : MediatorBase(MEDIATOR_NAME)
    , _view(view)
{
}

QStringList LoginViewMediator::listNotificationInterests() const
{
    return { NotificationList::LOGIN, NotificationList::LOGIN_FAILED };
}

void LoginViewMediator::handleNotification(const Notification& notification)
{
    showWork();
    // A second press on "connect" is refused once the first one has signed its user in.
    if (notification.name == NotificationList::LOGIN_FAILED && !ApplicationFacade::getInstance().currentUser)
        _view.setMsg(LoginCommand::WRONG_IDS);
}

void LoginViewMediator::onRegister()
{
    _view.listen(LoginView::CONNECT_EVENT, this, &LoginViewMediator::onConnect);
    showWork();
}

void LoginViewMediator::onRemove()
{
    _view.unlistenAll(this);
}

void LoginViewMediator::showWork()
{
    _view.setWorking(ApplicationFacade::getInstance().loginsUnderWay > 0);
}

void LoginViewMediator::onConnect()
{
    if (!ApplicationFacade::getInstance().networkAvailable)
        return askForNetwork();

    sendNotification(
        NotificationList::LOGIN, LoginCommand::paramsFor(_view.login(), _view.password(), _view.profil()));
}

void LoginViewMediator::askForNetwork()
{
    // No login is counted yet, so showWork would hide the spinner here. The answer below hands it
    // back to the count.
    _view.setWorking(true);
    NetworkMonitor::getInstance().askAgain(*this, [this, login = _view.login()](bool isOnline) {
        showWork();
        // Going back empties the field, so "anna" no longer equals the text there and the answer
        // is dropped.
        if (_view.login() != login)
            return; // he went back to the profiles, and may be typing again
        // onConnect tests networkAvailable again and reads the fields as they are now, including a
        // password changed meanwhile.
        if (isOnline)
            onConnect();
        else
            _view.setMsg(LoginView::NETWORK_ERROR);
    });
}

} // namespace library
