#pragma once

#include "books/Singleton.h"

#include <QString>

namespace books {

// The two folders on which every file of the reader depends; empty until the reader host sets them.
class PathUtil : public Singleton<PathUtil> {
public:
    // Holds "data" with "resources" and "assets", and as a rule "logs".
    const QString& appDirectory() const { return _appDirectory; }
    void setAppDirectory(const QString& folder) { _appDirectory = folder; }

    // The user's storage: the database "db", the folder "userfiles" and the user's JSON files.
    const QString& localStore() const { return _localStore; }
    void setLocalStore(const QString& folder);

private:
    friend Singleton;
    PathUtil() = default;

    QString _appDirectory;
    QString _localStore;
};

} // namespace books
