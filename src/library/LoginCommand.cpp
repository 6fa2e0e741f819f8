#include "library/LoginCommand.h"

#include "library/ApplicationFacade.h"
#include "library/NotificationList.h"
#include "library/UserProxy.h"

namespace library {

void LoginCommand::process()
{
    startSequence("LoginCommand",
        {
            [this](Sequencer& sequencer) { authenticate(sequencer); },
            [this](Sequencer& sequencer) { announce(sequencer); },
        });
}

void LoginCommand::authenticate(Sequencer& sequencer)
{
    if (!params())
        return sequencer.stepFailed();

    auto text = [this](const char* name) {
        return params()->getParam(name).text();
    };
    auto users = ApplicationFacade::getInstance().retrieveProxy<UserProxy>();
    users->userAuthentification(text("login"), text("pwd"), text("acl_type"), text("profil"), &sequencer);
}

void LoginCommand::announce(Sequencer& sequencer)
{
    const auto user = sequencer.global.value("user").object<UserVo>();
    if (sequencer.isSuccess() && user) {
        ApplicationFacade::getInstance().currentUser = user;
        sendNotification(NotificationList::LOGIN_SUCCESS);
    } else {
        sendNotification(NotificationList::LOGIN_FAILED);
    }
    finish(sequencer);
}

} // namespace library
