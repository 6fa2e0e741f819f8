#pragma once

#include <QByteArray>
#include <QString>

// Files of the build; each throws std::runtime_error when it can't be done.
namespace samplebook {

QByteArray readFile(const QString& path);
void writeFile(const QString& path, const QByteArray& bytes); // makes its folder
void copyFolder(const QString& from, const QString& to);

} // namespace samplebook
