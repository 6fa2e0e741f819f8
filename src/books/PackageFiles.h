#pragma once

#include "books/ZARNObjectArchive.h"

#include <QHash>

#include <optional>

namespace books {

// The files of one package, each found without a scan. Never changes once it is made, so that several
// threads may read from it.
//
// Paths have "/" between folders and none in front: "XML/nav.xml". A file of the root folder is found
// with and without a leading "/".
class PackageFiles {
public:
    PackageFiles(const QString& package, const std::vector<ZARNObjectFile>& files);

    bool contains(const QString& path) const { return find(path) != nullptr; }
    // Unpacked anew each time; none when it is larger than the limit.
    std::optional<QByteArray> get(const QString& path, qsizetype limit = LargestFile) const;
    // The names of the files directly in a folder, in the order of the index. What stands behind the
    // last "/" of the path doesn't count.
    QStringList namesIn(const QString& path) const;

    static std::optional<QByteArray> extract(
        const QString& package, const ZARNObjectFile& record, qsizetype limit = LargestFile);

private:
    static constexpr qsizetype LargestFile = 1 << 30;

    struct Folder {
        QStringList names;
        QHash<QString, ZARNObjectFile> files;
    };

    const ZARNObjectFile* find(const QString& path) const;

    QString _package;
    QHash<QString, Folder> _folders; // by PATH, with "\" between folders
};

} // namespace books
