/*
 * Writes whole files by way of a PartFile, which takes the place of the target only after opening
 * and writing have succeeded, and wraps the system calls that bring data to the disk.
 */
#include "runtime/system/Files.h"

#include "runtime/system/PartFile.h"

#include <fcntl.h>
#include <unistd.h>

namespace runtime {

bool writeFile(const QString& path, const QByteArray& content)
{
    PartFile file(path);
    return file.open() && file.write(content) && file.takePlace();
}

bool writeCopy(const QString& path, const QByteArray& content)
{
    PartFile file(path);
    return file.open() && file.write(content) && file.takePlaceAtOnce();
}

bool flush(const QFile& file)
{
    return ::fsync(file.handle()) == 0;
}

void flushFolder(const QString& folder)
{
    // A folder can be opened for reading only, which is enough for fsync to bring its entries to
    // the disk.
    const int handle = ::open(QFile::encodeName(folder).constData(), O_RDONLY | O_DIRECTORY);
    if (handle < 0)
        return;
    ::fsync(handle);
    ::close(handle);
}

void startFlush(const QFile& file, qint64 from)
{
    ::sync_file_range(file.handle(), from, 0, SYNC_FILE_RANGE_WRITE);
}

} // namespace runtime
