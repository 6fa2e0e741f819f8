#pragma once

#include <QDateTime>
#include <QDir>

#include <vector>

namespace books {

// What the index of a book package holds, with the names that stand in it. Folders begin with the path
// separator of the machine that wrote the package.

struct ZARNObjectFile {
    QString NAME;
    QString EXTENSION;
    quint32 SIZE = 0; // of the packed bytes
    quint32 START = 0; // where they begin in the package
    QString COMPRESS = "0"; // percent saved, for information
    QString PATH = QDir::separator(); // the folder's RELATIVE_PATH
};

struct ZARNObjectDir {
    QString RELATIVE_PATH = QDir::separator();
    QString NATIVE_PATH = QDir::separator(); // on the machine that wrote the package, for information
};

struct ZARNObjectArchive {
    QString CODE; // of the book
    QString PUBLICKEY; // carried along, used by nobody
    QDateTime DATE = QDateTime::currentDateTimeUtc();
    std::vector<ZARNObjectDir> DIRS;
    std::vector<ZARNObjectFile> FILES;
};

} // namespace books
