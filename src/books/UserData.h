#pragma once

#include "books/BookBuilder.h"
#include "books/UserFiles.h"

#include <QDateTime>

namespace books {

// What the user has made, in this book and in others, from the JSON files in the user's storage.
class UserData {
public:
    // First saves what the last reader could not. A file that can't be read is set aside under another
    // name, so that no later save writes over it, and made anew from the last reader's database, as is one
    // that is missing. A damaged database is set aside, too; `patience` is for one that somebody else holds.
    // What the user has deleted goes for good.
    static UserData read(
        const QString& folder, std::chrono::milliseconds patience = std::chrono::seconds(10));

    void addTo(BookBuilder& book);

    const QStringList& log() const { return _log; } // what was set aside, for the reader's log
    // Why the book must stay closed, lest something is lost; empty when all is well.
    const QString& error() const { return _error; }
    const QString& notice() const { return _notice; } // what can't be brought back; empty when all is there

private:
    UserData(const QString& folder, std::chrono::milliseconds patience)
        : _folder(folder)
        , _database(folder + "/db")
        , _patience(patience)
    {
    }

    runtime::Value readFile(const char* name, runtime::Value::Type kind);
    bool restore(const QString& path);
    bool isDoneWith(const std::optional<Unsaved>& unsaved);
    bool setAside(const QString& path, const QString& aside);
    void removeDeletedFiles(const runtime::Value& resources, const QDateTime& lastSave);

    QString _folder;
    QString _database; // the last reader's, until the next book takes its place
    std::chrono::milliseconds _patience;
    std::vector<ResourceRow> _resources;
    std::vector<LinkRow> _links;
    runtime::Value _virtualClasses;
    QStringList _log;
    bool _hasSetAside = false;
    QString _error;
    QString _notice;
};

} // namespace books
