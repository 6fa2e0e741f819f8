#include "Target.h"

#include <QApplication>
#include <QCryptographicHash>
#include <QDir>

// For long runs with clang: `fuzz_movies FOLDER` keeps what it learns in the folder, and begins with the
// target's seeds.

extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig";
}

extern "C" int LLVMFuzzerInitialize(int* argc, char*** argv)
{
    new QApplication(*argc, *argv); // lives as long as the program
    for (int i = 1; i < *argc; ++i) {
        const QDir folder((*argv)[i]);
        if ((*argv)[i][0] == '-' || !folder.exists())
            continue;
        for (const auto& seed : fuzz::seeds()) {
            QFile file(folder.filePath(QCryptographicHash::hash(seed, QCryptographicHash::Sha1).toHex()));
            if (file.open(QIODevice::WriteOnly))
                file.write(seed);
        }
    }
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    fuzz::read(QByteArray::fromRawData(reinterpret_cast<const char*>(data), qsizetype(size)));
    return 0;
}
