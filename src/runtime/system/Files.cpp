#include "runtime/system/Files.h"

#include "runtime/system/PartFile.h"

#include <fcntl.h>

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

void startFlush(const QFile& file, qint64 from)
{
    ::sync_file_range(file.handle(), from, 0, SYNC_FILE_RANGE_WRITE);
}

} // namespace runtime
