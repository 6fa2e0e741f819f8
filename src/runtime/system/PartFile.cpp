#include "runtime/system/PartFile.h"

#include "runtime/system/Files.h"

#include <QDir>
#include <QFileInfo>

#include <cstdio>
#include <sys/stat.h>

namespace runtime {

namespace {
const QString Suffix = QStringLiteral(".part");
constexpr qint64 Portion = 32 * 1024 * 1024; // small ones slow the disk down
} // namespace

PartFile::PartFile(const QString& path)
    : _path(path)
    , _part(path + Suffix) // always the same name: what a killed application left goes with the next one
{
}

PartFile::~PartFile()
{
    if (_part.isOpen() && isThere())
        _part.remove();
}

// A worker may still hold this one when somebody else has begun to write the same file anew.
bool PartFile::isThere() const
{
    struct stat mine, there;
    return ::fstat(_part.handle(), &mine) == 0
        && ::stat(QFile::encodeName(_part.fileName()).constData(), &there) == 0 && mine.st_ino == there.st_ino
        && mine.st_dev == there.st_dev;
}

void PartFile::removeRest(const QString& path)
{
    QFile::remove(path + Suffix);
}

bool PartFile::open()
{
    removeRest(_path); // whoever still writes there writes into nothing
    // Unbuffered: a buffer takes what a full disk cuts off for written.
    return QFileInfo(_path).dir().mkpath(".")
        && _part.open(QIODevice::ReadWrite | QIODevice::Truncate | QIODevice::Unbuffered,
            QFile::ReadOwner | QFile::WriteOwner);
}

bool PartFile::write(const QByteArray& bytes)
{
    if (_part.write(bytes) != bytes.size())
        return false;
    if (const auto end = _part.pos(); end - _flushed >= Portion) {
        startFlush(_part, _flushed);
        _flushed = end;
    }
    return true;
}

QByteArray PartFile::lastBytes(qint64 count)
{
    return _part.seek(std::max<qint64>(_part.size() - count, 0)) ? _part.read(count) : QByteArray();
}

bool PartFile::takePlace()
{
    if (!flush(_part) || !takePlaceAtOnce())
        return false;
    flushFolder(QFileInfo(_path).path());
    return true;
}

bool PartFile::takePlaceAtOnce()
{
    if (!isThere() || std::rename(QFile::encodeName(_part.fileName()), QFile::encodeName(_path)) != 0)
        return false;
    _part.close();
    return true;
}

} // namespace runtime
