#include "runtime/system/Files.h"

#include "runtime/system/PartFile.h"

namespace runtime {

bool writeFile(const QString& path, const QByteArray& content)
{
    PartFile file(path);
    return file.open() && file.write(content) && file.takePlace();
}

} // namespace runtime
