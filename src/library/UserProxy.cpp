#include "library/UserProxy.h"

#include "library/ApplicationFacade.h"
#include "library/PLAXConst.h"
#include "library/WebServiceReturn.h"
#include "runtime/system/EncryptedStore.h"

namespace library {

namespace {
// How the service numbers the roles of its accounts.
constexpr int RolePupil = 5;
constexpr int RoleAdministrator = 4;

// Pupils and administrators share a kind of access and are told apart by their role.
bool roleFitsProfile(const QString& profil, const runtime::Value& userRecord)
{
    const int role = userRecord["DatasUser"]["RoleNumberUtilisateur"].toInt(-1);
    return (profil == UserProxy::PROFIL_ADMIN && role == RoleAdministrator)
        || (profil == UserProxy::PROFIL_ELEVE && role == RolePupil);
}
} // namespace

void UserProxy::userAuthentification(const QString& login, const QString& pwd, const QString& aclType,
    const QString& profil, Sequencer* parentSequencer)
{
    const Credentials credentials{ login, pwd, aclType, profil };
    Sequencer::start(parentSequencer, self<UserProxy>(), "userAuthentification",
        {
            [credentials](Sequencer& sequencer) {
                Request request(PLAXConst::USER_AUTHENTIFICATION);
                request.addParameter("login", RequestParameter::STRING_TYPE, credentials.login);
                request.addParameter("pwd", RequestParameter::STRING_TYPE, credentials.pwd);
                request.addParameter("acl_type", RequestParameter::STRING_TYPE, credentials.aclType);
                sequencer.callRestApi(request, ApplicationFacade::getInstance().PLAX_PUBLIC_URL_PPROD);
            },
            [this, credentials](Sequencer& sequencer) {
                const auto user
                    = sequencer.isSuccess() ? accept(credentials, sequencer.result().value()) : nullptr;
                if (!user)
                    return sequencer.stepFailed();
                sequencer.global["user"] = user;
                sequencer.stepOk();
            },
        });
}

// The user that the service's answer signs in; none when it refuses, when the account has another role
// than the chosen profile, or when the user could not be stored.
std::shared_ptr<UserVo> UserProxy::accept(const Credentials& credentials, const runtime::Value& answer)
{
    const WebServiceReturn envelope(answer);
    const auto userRecord = envelope.firstResult();
    if (!envelope.isValid() || envelope.isError() || userRecord.isNothing())
        return nullptr;

    const auto& [login, pwd, aclType, profil] = credentials;
    if (aclType == PLAXConst::ACL_VUQ && !roleFitsProfile(profil, userRecord))
        return nullptr;
    if (aclType == PLAXConst::ACL_VUQ && profil == PROFIL_ADMIN)
        return UserVo::administrator(); // for this run only

    return storeCurrentUserData(userRecord, profil, login, pwd) ? _currentUser : nullptr;
}

bool UserProxy::storeCurrentUserData(
    const runtime::Value& userRecord, const QString& profil, const QString& login, const QString& password)
{
    if (getCurrentUserData())
        return false;

    auto user = UserVo::createFromJSon(userRecord);
    user->profil = profil;
    user->login = login;
    user->password = password;
    if (!_store.write(UserVo::ENCRYPTED_LOCAL_KEY, user->toByteArray()))
        return false;

    _currentUser = std::move(user);
    return true;
}

std::shared_ptr<UserVo> UserProxy::getCurrentUserData()
{
    if (_currentUser)
        return _currentUser; // the same object: who asked for his books is known by it
    if (const auto record = _store.read(UserVo::ENCRYPTED_LOCAL_KEY))
        _currentUser = UserVo::createFromByteArray(*record);
    return _currentUser;
}

bool UserProxy::removeUser()
{
    if (!_store.remove(UserVo::ENCRYPTED_LOCAL_KEY))
        return false;
    _currentUser.reset();
    return true;
}

} // namespace library
