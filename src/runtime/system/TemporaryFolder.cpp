/*
 * Makes temporary folders that their holders share, and clears away those of programs that have
 * ended. A lock on the folder itself tells the two apart: it is held as long as the object lives,
 * and the system frees it when the process dies. A list of weak pointers finds the folder of a
 * file without keeping it alive.
 */
#include "runtime/system/TemporaryFolder.h"

#include "runtime/system/FileAddress.h"

#include <QDir>

#include <vector>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace runtime {
namespace {

const QString Name = "tessaro-copies-";

// The open folder, which whoever locks it closes; -1 when somebody else has it.
int locked(const QString& folder, int how)
{
    const int handle = ::open(QFile::encodeName(folder).constData(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (handle < 0 || ::flock(handle, how) == 0)
        return handle;
    ::close(handle);
    return -1;
}

std::vector<std::weak_ptr<TemporaryFolder>>& folders()
{
    static std::vector<std::weak_ptr<TemporaryFolder>> folders;
    return folders;
}

} // namespace

TemporaryFolder::TemporaryFolder()
    : _folder(QDir::tempPath() + '/' + Name + "XXXXXX")
    , _lock(locked(_folder.path(), LOCK_EX))
{
}

TemporaryFolder::~TemporaryFolder()
{
    // The members go after this body, so the folder is deleted once its lock is free.
    if (_lock >= 0)
        ::close(_lock);
}

void TemporaryFolder::removeRests()
{
    const QDir all(QDir::tempPath());
    for (const auto& name : all.entryList({ Name + "??????" }, QDir::Dirs | QDir::NoSymLinks)) {
        // Doesn't wait: a lock that is taken means that the folder is in use.
        const int lock = locked(all.filePath(name), LOCK_EX | LOCK_NB);
        if (lock < 0)
            continue;
        QDir(all.filePath(name)).removeRecursively();
        ::close(lock);
    }
}

std::shared_ptr<TemporaryFolder> TemporaryFolder::create()
{
    // The constructor waits for the lock while a cleaning program has it. Only then does it show
    // whether the folder is still there.
    const std::shared_ptr<TemporaryFolder> folder(new TemporaryFolder);
    // A program that starts at this moment may have taken it for a rest.
    if (!folder->_folder.isValid() || !QFileInfo::exists(folder->path()))
        return nullptr;
    std::erase_if(folders(), [](const auto& old) { return old.expired(); });
    folders().push_back(folder);
    return folder;
}

bool TemporaryFolder::keepUntilExit(const QString& file)
{
    // These strong pointers are what makes a folder stay.
    static std::vector<std::shared_ptr<TemporaryFolder>> kept;
    const auto before = kept.size();
    for (const auto& folder : folders()) {
        if (auto held = folder.lock(); held && isInside(held->path(), file))
            kept.push_back(std::move(held));
    }
    // A folder kept before is added once more, so a second call for the same file is true as well.
    return kept.size() > before;
}

} // namespace runtime
