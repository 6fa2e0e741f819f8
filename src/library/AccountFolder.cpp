#include "library/AccountFolder.h"

#include "library/UserProxy.h"
#include "runtime/system/Settings.h"

#include <QCryptographicHash>
#include <QDir>

namespace library {
namespace {

// What a reader leaves, with journals and with damaged files that were set aside.
const QStringList ReadersFiles{ "db", "db-*", "db.*", "res.json*", "links.json*", "v_classes.json*",
    "userfiles" };

// Paths are logged, and the id alone opens the list of an account's books.
QString nameOf(const UserVo& user)
{
    const auto account = user.profil + '/' + user.uid_user;
    return QCryptographicHash::hash(account.toUtf8(), QCryptographicHash::Sha256).toHex();
}

// Gathered in one folder, which gets its name last: a sudden end can't divide them, the next start goes on.
bool takeSharedFiles(const QDir& storage, const QString& folder)
{
    const QDir gathered(storage.filePath("accounts/new"));
    if (!storage.mkpath(gathered.path()))
        return false;
    for (const auto& name : storage.entryList(ReadersFiles, QDir::AllEntries | QDir::System | QDir::Hidden)) {
        if (!QFile::rename(storage.filePath(name), gathered.filePath(name)))
            return false;
    }
    return QFile::rename(gathered.path(), folder);
}

} // namespace

QString accountFolder(const UserVo& user)
{
    const QDir storage(runtime::storageFolder());
    const auto folder = storage.filePath("accounts/" + nameOf(user));
    const bool isThere = QFileInfo(folder).isDir()
        || (user.profil == UserProxy::PROFIL_ADMIN ? storage.mkpath(folder)
                                                   : takeSharedFiles(storage, folder));
    // Photos and recordings have telling names.
    QFile::setPermissions(folder, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    return isThere ? folder : QString();
}

} // namespace library
