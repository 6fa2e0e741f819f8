#include "library/screens/LoginViewMediator.h"

#include "library/ApplicationFacade.h"
#include "library/MirtCommandParams.h"
#include "library/NotificationList.h"
#include "library/PLAXConst.h"
#include "library/UserProxy.h"
#include "library/screens/LoginView.h"

namespace library {

LoginViewMediator::LoginViewMediator(LoginView& view)
    : MediatorBase(MEDIATOR_NAME)
    , _view(view)
{
}

QStringList LoginViewMediator::listNotificationInterests() const
{
    return { NotificationList::LOGIN_FAILED };
}

void LoginViewMediator::handleNotification(const Notification&)
{
    // A second press on "connect" is refused once the first one has signed its user in.
    if (!ApplicationFacade::getInstance().currentUser)
        _view.setMsg(LoginView::WRONG_IDS);
}

void LoginViewMediator::onRegister()
{
    _view.listen(LoginView::CONNECT_EVENT, this, &LoginViewMediator::onConnect);
}

void LoginViewMediator::onRemove()
{
    _view.unlistenAll(this);
}

void LoginViewMediator::onConnect()
{
    if (!ApplicationFacade::getInstance().networkAvailable)
        return _view.setMsg(LoginView::NETWORK_ERROR);

    const bool isTeacher = _view.profil() == UserProxy::PROFIL_PROF;
    auto params = std::make_shared<MirtCommandParams>();
    params->addParam("login", _view.login());
    params->addParam("pwd", _view.password());
    params->addParam("acl_type", isTeacher ? PLAXConst::ACL_MORTAVE_DRAVELLE : PLAXConst::ACL_VUQ);
    params->addParam("profil", _view.profil());
    sendNotification(NotificationList::LOGIN, params);
}

} // namespace library
