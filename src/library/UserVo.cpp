/*
 * Makes users from the service's record, from stored bytes or as an administrator, and turns them
 * into a value for storing. createFromByteArray() reads the keys and the class alias that
 * toValue() writes, so both must change together.
 */
#include "library/UserVo.h"

#include "library/UserProxy.h"

namespace library {

namespace {
const QString ClassAlias = QStringLiteral("com.ruk.kova20.libraryModule.proxy.vo.UserVo");
}

std::shared_ptr<UserVo> UserVo::createFromJSon(const runtime::Value& userRecord)
{
    auto user = std::make_shared<UserVo>();
    user->uid_user = userRecord["UIDUser"].toText();
    user->json = userRecord;
    return user;
}

std::shared_ptr<UserVo> UserVo::administrator()
{
    auto user = std::make_shared<UserVo>();
    user->profil = UserProxy::PROFIL_ADMIN;
    return user;
}

std::shared_ptr<UserVo> UserVo::createFromByteArray(const QByteArray& record)
{
    const auto stored = readRecord(record, ClassAlias);
    if (!stored.isObject())
        return nullptr;

    auto user = createFromJSon(stored["json"]);
    // Replaces the id that createFromJSon() has just taken from the record.
    user->uid_user = stored["uid_user"].toText();
    user->login = stored["login"].toText();
    user->password = stored["password"].toText();
    user->profil = stored["profil"].toText();
    return user;
}

runtime::Value UserVo::toValue() const
{
    // The record goes in as a deep copy, so that changing the result leaves this user's json
    // alone.
    auto object = runtime::Value::object({
        { "uid_user", uid_user },
        { "login", login },
        { "password", password },
        { "json", json.deepCopy() },
        { "profil", profil },
    });
    object.setClassName(ClassAlias);
    return object;
}

} // namespace library
