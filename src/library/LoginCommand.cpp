/*
 * Signs in through UserProxy in one step and announces the outcome in the next. The facade's
 * loginsUnderWay is raised before the sequence and lowered in announce(), so a run has to reach
 * that step whether it failed or not.
 */
#include "library/LoginCommand.h"

#include "library/ApplicationFacade.h"
#include "library/NotificationList.h"
#include "library/PLAXConst.h"
#include "library/UserProxy.h"

namespace library {

// The names have to match those that authenticate() reads, since getParam() gives an empty payload
// for an unknown one.
std::shared_ptr<MirtCommandParams> LoginCommand::paramsFor(
    const QString& login, const QString& password, const QString& profil)
{
    const bool isTeacher = profil == UserProxy::PROFIL_PROF;
    auto params = std::make_shared<MirtCommandParams>();
    params->addParam("login", login);
    params->addParam("pwd", password);
    params->addParam("acl_type", isTeacher ? PLAXConst::ACL_MORTAVE_DRAVELLE : PLAXConst::ACL_VUQ);
    params->addParam("profil", profil);
    return params;
}

void LoginCommand::process()
{
    ++ApplicationFacade::getInstance().loginsUnderWay;
    startSequence("LoginCommand",
        {
            [this](Sequencer& sequencer) { authenticate(sequencer); },
            [this](Sequencer& sequencer) { announce(sequencer); },
        });
}

void LoginCommand::authenticate(Sequencer& sequencer)
{
    // Failing the step still leads to announce(), which lowers the count again.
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
    auto& facade = ApplicationFacade::getInstance();
    --facade.loginsUnderWay;
    // Null unless the payload holds a std::shared_ptr<UserVo>; a success without a user is
    // announced as failed.
    const auto user = sequencer.global.value("user").object<UserVo>();
    if (sequencer.isSuccess() && user) {
        // Set before the announcement, so that its observers already find the new user.
        facade.currentUser = user;
        sendNotification(NotificationList::LOGIN_SUCCESS);
    } else {
        sendNotification(NotificationList::LOGIN_FAILED);
    }
    finish(sequencer);
}

} // namespace library
