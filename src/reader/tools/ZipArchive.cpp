#include "reader/tools/ZipArchive.h"

#include "runtime/system/FileAddress.h"

#include <QDir>
#include <QFile>

#include <zip.h>

namespace reader {
namespace {

template <auto close>
struct Closer {
    template <class T>
    void operator()(T* opened) const
    {
        close(opened);
    }
};
using Archive = std::unique_ptr<zip_t, Closer<zip_discard>>;
using Entry = std::unique_ptr<zip_file_t, Closer<zip_fclose>>;

bool copy(zip_file_t& entry, QFile& file)
{
    std::array<char, 64 * 1024> block;
    while (true) {
        const auto size = zip_fread(&entry, block.data(), block.size());
        if (size <= 0)
            return size == 0;
        if (file.write(block.data(), size) != size)
            return false;
    }
}

void write(zip_t& archive, zip_uint64_t index, const QString& path)
{
    const Entry entry(zip_fopen_index(&archive, index, 0));
    QFile file(path);
    if (!entry || !QDir().mkpath(QFileInfo(path).path()) || !file.open(QIODevice::WriteOnly))
        return;
    if (!copy(*entry, file))
        file.remove();
}

} // namespace

bool unzip(const QString& path, const QString& folder)
{
    const Archive archive(zip_open(QFile::encodeName(path), ZIP_RDONLY, nullptr));
    if (!archive)
        return false;
    const auto count = zip_get_num_entries(archive.get(), 0);
    for (zip_int64_t index = 0; index < count; ++index) {
        // Some archives were written with the separators of another system.
        const auto name
            = QString::fromUtf8(zip_get_name(archive.get(), zip_uint64_t(index), 0)).replace('\\', '/');
        const auto file = runtime::fileInside(folder, name);
        if (!file.isEmpty() && !name.endsWith('/'))
            write(*archive, zip_uint64_t(index), file);
    }
    return true;
}

} // namespace reader
