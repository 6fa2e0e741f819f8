/*
 * Reads, writes and copies whole files through memory, and turns failures to open or write them
 * into exceptions with Qt's reason.
 */
#include "Files.h"

#include <QDir>
#include <QDirIterator>
#include <QFile>

#include <stdexcept>

namespace samplebook {
namespace {
[[noreturn]] void fail(const QFile& file)
{
    throw std::runtime_error(qPrintable(file.fileName() + ": " + file.errorString()));
}
} // namespace

QByteArray readFile(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        fail(file);
    return file.readAll();
}

void writeFile(const QString& path, const QByteArray& bytes)
{
    QDir().mkpath(QFileInfo(path).path());
    QFile file(path);
    // A write that stores fewer bytes than given counts as failed.
    if (!file.open(QIODevice::WriteOnly) || file.write(bytes) != bytes.size())
        fail(file);
}

void copyFolder(const QString& from, const QString& to)
{
    QDirIterator files(from, QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
    while (files.hasNext()) {
        const auto path = files.next();
        // The rest of the path keeps its slash: "a/b/c.txt" copied from "a" to "x" becomes
        // "x/b/c.txt". Empty folders aren't copied.
        writeFile(to + path.mid(from.size()), readFile(path));
    }
}

} // namespace samplebook
