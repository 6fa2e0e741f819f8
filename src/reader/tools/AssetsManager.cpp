/*
 * Serves files of the package as bytes, or as copies for those who need an address. Single files
 * and folders share _copies, where a file keeps its package path; each archive gets a folder of
 * its own in _archives. Both are filled on demand and reused until clean(). Failures to write or
 * unpack are reported as REGISTER_DEBUG events, while a file that isn't there just gives null.
 */
#include "reader/tools/AssetsManager.h"

#include "books/ZarnMng.h"
#include "engine/events/BookApplicationEvent.h"
#include "reader/tools/ZipArchive.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/Files.h"

#include <QDir>
#include <QFile>

using namespace runtime;

namespace reader {
namespace {

// Requests name files with percent escapes and without, and a name may hold a "%" of its own.
QStringList spellings(const QString& path)
{
    // The name as written is tried first, then the decoded one: "/a%20b.mp3" gives "a%20b.mp3" and
    // "a b.mp3".
    QStringList spellings{ path.startsWith('/') ? path.mid(1) : path };
    if (path.contains('%'))
        spellings << decoded(spellings.front());
    return spellings;
}

} // namespace

Value AssetsManager::getFile(const QString& path, bool extract)
{
    for (const auto& spelling : spellings(path)) {
        const auto name = QDir::cleanPath(spelling); // files name others as "../sounds/a.mp3"
        if (extract) {
            if (auto copy = this->extract(name); !copy.isNull())
                return copy;
        } else if (auto bytes = getBa(name)) {
            return *bytes;
        }
    }
    return nullptr;
}

std::optional<QByteArray> AssetsManager::getBa(const QString& path) const
{
    return books::ZarnMng::getInstance().getFile(path);
}

Value AssetsManager::extract(const QString& path)
{
    if (!_copies)
        _copies = TemporaryFolder::create();
    // An empty path stands for no usable place, either because there is no folder or because
    // fileInside gave none.
    const auto file = _copies ? fileInside(_copies->path(), path) : QString();
    if (file.isEmpty())
        return nullptr;
    // A copy made before is used as it is, without reading the package again.
    if (!QFile::exists(file)) {
        const auto bytes = getBa(path);
        if (!bytes)
            return nullptr;
        if (!writeCopy(file, *bytes)) {
            report("getFile", file + " can't be written");
            return nullptr;
        }
    }
    return fileAddress(file);
}

Value AssetsManager::getDir(const QString& path)
{
    for (const auto& spelling : spellings(path)) {
        // "sounds/a.mp3" and "sounds/" both give "sounds/"; a path without a slash gives an empty
        // folder name.
        const auto folder = spelling.left(spelling.lastIndexOf('/') + 1);
        Value last;
        for (const auto& name : books::ZarnMng::getInstance().getDirContent(folder)) {
            // A file that can't be copied is passed over, so one success is enough for an answer.
            if (const auto copy = extract(folder + name); copy.isText())
                last = copy;
        }
        // Cutting the name off the last copy's address leaves the folder: ".../sounds/a.mp3"
        // becomes ".../sounds".
        if (last.isText())
            return last.toText().section('/', 0, -2);
    }
    return nullptr;
}

Value AssetsManager::getUnpacked(const QString& path)
{
    // Archives are known by the path exactly as asked for, so another spelling of it is unpacked
    // separately.
    if (const auto known = _archives.find(path); known != _archives.end())
        return fileAddress(known->second->path());
    const auto archive = getFile(path, true);
    if (!archive.isText())
        return nullptr;

    const auto file = localFile(archive.toText());
    const auto folder = TemporaryFolder::create();
    const bool isRead = folder && unzip(file, folder->path());
    // Only the unpacked files are needed from here on, so the copy of the archive goes, whether or
    // not unpacking worked. A later extract() of it would make a new one.
    QFile::remove(file);
    if (!isRead) {
        report("unpack", file + " can't be unpacked");
        return nullptr;
    }
    // Only a successful folder is remembered; after a failure the next call tries again.
    _archives[path] = folder;
    return fileAddress(folder->path());
}

QStringList AssetsManager::folders() const
{
    QStringList paths;
    if (_copies)
        paths << _copies->path();
    for (const auto& [archive, folder] : _archives)
        paths << folder->path();
    return paths;
}

// Addresses given out earlier lead nowhere after this; the next request makes its copies anew.
void AssetsManager::clean()
{
    _copies.reset();
    _archives.clear();
}

void AssetsManager::report(const char* function, const QString& text)
{
    dispatch(engine::BookApplicationEvent::REGISTER_DEBUG,
        Value::object({ { "debugName", "AssetsManager" }, { "functionName", function }, { "value", text } }));
}

} // namespace reader
