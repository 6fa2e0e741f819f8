#pragma once

#include "library/ProxyBase.h"
#include "library/Sequencer.h"
#include "library/UserVo.h"

namespace runtime {
class EncryptedStore;
}

namespace library {

// Signs users in at the service, and keeps a pupil or a teacher signed in across restarts.
class UserProxy : public ProxyBase {
public:
    inline static const QString PROXY_NAME = QStringLiteral("UserProxy");

    inline static const QString PROFIL_ELEVE = QStringLiteral("profilEleve");
    inline static const QString PROFIL_PROF = QStringLiteral("profilProf");
    inline static const QString PROFIL_ADMIN = QStringLiteral("profilAdmin"); // sees all books of the device

    explicit UserProxy(runtime::EncryptedStore& store)
        : ProxyBase(PROXY_NAME)
        , _store(store)
    {
    }

    // Runs on the given sequencer. On success its `global` holds the UserVo as "user".
    void userAuthentification(const QString& login, const QString& pwd, const QString& aclType,
        const QString& profil, Sequencer* parentSequencer);

    // Refuses while another user is stored.
    bool storeCurrentUserData(const runtime::Value& userRecord, const QString& profil, const QString& login,
        const QString& password);
    std::shared_ptr<UserVo> getCurrentUserData(); // from the encrypted store, or none
    bool removeUser();

    // As last read or stored.
    const std::shared_ptr<UserVo>& currentUser() const { return _currentUser; }

private:
    struct Credentials {
        QString login;
        QString pwd;
        QString aclType;
        QString profil;
    };
    std::shared_ptr<UserVo> accept(const Credentials& credentials, const runtime::Value& answer);

    runtime::EncryptedStore& _store;
    std::shared_ptr<UserVo> _currentUser;
};

} // namespace library
