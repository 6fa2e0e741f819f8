/*
 * Unpacks entries one by one, with a single allowance of bytes shared by the whole archive. A
 * damaged or unplaceable entry is skipped, while a failed write or a spent allowance ends the work
 * with false. Files finished before that stay in the folder.
 */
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

// What an archive may still unpack to, whatever its own index says.
qint64 roomFor(const QString& archive)
{
    // At least 256 MiB, or a hundred times the archive: one of 10 MiB may grow to 1000 MiB.
    constexpr qint64 Always = 256 << 20, Times = 100;
    return std::max(Always, Times * QFileInfo(archive).size());
}

bool copy(zip_file_t& entry, QFile& file, qint64& room)
{
    std::array<char, 64 * 1024> block;
    while (true) {
        const auto size = zip_fread(&entry, block.data(), block.size());
        // Zero is the end of the entry, a negative size a read error.
        if (size <= 0)
            return size == 0;
        // Counts bytes really unpacked, and before they are written, so the block that exceeds the
        // allowance never reaches the disk.
        room -= size;
        if (room < 0 || file.write(block.data(), size) != size)
            return false;
    }
}

// False when the disk is full. What can't be read, or can't lie there, is left out.
bool write(zip_t& archive, zip_uint64_t index, const QString& path, qint64& room)
{
    const Entry entry(zip_fopen_index(&archive, index, 0));
    QFile file(path);
    if (!entry || !QDir().mkpath(QFileInfo(path).path()) || !file.open(QIODevice::WriteOnly))
        return true;
    const bool isRead = copy(*entry, file, room);
    const bool isWritten = file.flush() && file.error() == QFile::NoError;
    // No partial file is left behind. A read error alone still returns true, and the next entry
    // gets its turn.
    if (!isRead || !isWritten)
        file.remove();
    return isWritten;
}

} // namespace

bool unzip(const QString& path, const QString& folder)
{
    const Archive archive(zip_open(QFile::encodeName(path), ZIP_RDONLY, nullptr));
    if (!archive)
        return false;
    auto room = roomFor(path);
    const auto count = zip_get_num_entries(archive.get(), 0);
    for (zip_int64_t index = 0; index < count && room >= 0; ++index) {
        // Some archives were written with the separators of another system.
        const auto name
            = QString::fromUtf8(zip_get_name(archive.get(), zip_uint64_t(index), 0)).replace('\\', '/');
        const auto file = runtime::fileInside(folder, name);
        // Names that end in a separator are folders; those are made when a file inside needs them.
        if (!file.isEmpty() && !name.endsWith('/') && !write(*archive, zip_uint64_t(index), file, room))
            return false;
    }
    return room >= 0;
}

} // namespace reader
