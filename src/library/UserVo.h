#pragma once

#include "library/Kova2Vo.h"

#include <memory>

namespace library {

// Who is signed in. Of an administrator of the device only the profile is known.
class UserVo : public Kova2Vo {
public:
    inline static const QString ENCRYPTED_LOCAL_KEY = QStringLiteral("kova2CurrentUser");

    static std::shared_ptr<UserVo> createFromJSon(const runtime::Value& userRecord);
    static std::shared_ptr<UserVo> createFromByteArray(const QByteArray& record); // none: damaged
    static std::shared_ptr<UserVo> administrator();

    runtime::Value toValue() const override;

    QString uid_user; // at the service
    QString login; // as typed
    QString password;
    runtime::Value json; // the service's whole record of this user
    QString profil; // one of UserProxy's
};

} // namespace library
