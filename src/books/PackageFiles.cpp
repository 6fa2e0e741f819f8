/*
 * Groups the index of a package by folder and name, so that finding a file takes two hash lookups,
 * and unpacks the file when asked. The keys of the folders are written with backslashes: the
 * constructor makes them from PATH and folderKey() from the path of a caller, so both have to use
 * one form.
 */
#include "books/PackageFiles.h"

#include "runtime/values/Deflate.h"

#include <QFile>

namespace books {
namespace {

// The folder of a path as the index names it: "XML/lim.xml" lies in "\XML", "/cover.jpg" in "\".
QString folderKey(const QString& path)
{
    // Without a "/" the position is -1, and left(-1) would answer the whole path.
    return '\\' + path.left(std::max<qsizetype>(0, path.lastIndexOf('/'))).replace('/', '\\');
}

} // namespace

PackageFiles::PackageFiles(const QString& package, const std::vector<ZARNObjectFile>& files)
    : _package(package)
{
    for (const auto& file : files) {
        auto& folder = _folders[QString(file.PATH).replace('/', '\\')];
        folder.names.append(file.NAME);
        if (!folder.files.contains(file.NAME)) // the first of two with one name counts
            folder.files.insert(file.NAME, file);
    }
}

const ZARNObjectFile* PackageFiles::find(const QString& path) const
{
    const auto folder = _folders.constFind(folderKey(path));
    if (folder == _folders.constEnd())
        return nullptr;
    const auto file = folder->files.constFind(path.mid(path.lastIndexOf('/') + 1));
    return file != folder->files.constEnd() ? &*file : nullptr;
}

std::optional<QByteArray> PackageFiles::get(const QString& path, qsizetype limit) const
{
    const auto* record = find(path);
    return record ? extract(_package, *record, limit) : std::nullopt;
}

QStringList PackageFiles::namesIn(const QString& path) const
{
    return _folders.value(folderKey(path)).names;
}

std::optional<QByteArray> PackageFiles::extract(
    const QString& package, const ZARNObjectFile& record, qsizetype limit)
{
    // Opened anew for each call, so threads share no read position.
    QFile file(package);
    // A record that reaches past the end of the package gives nothing instead of a short read.
    if (!file.open(QIODevice::ReadOnly) || !file.seek(record.START) || file.bytesAvailable() < record.SIZE)
        return {};
    return runtime::deflate::unpack(file.read(record.SIZE), limit);
}

} // namespace books
