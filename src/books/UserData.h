#pragma once

#include "books/BookBuilder.h"

namespace books {

// What the user has made, in this book and in others, from the JSON files in the user's storage.
class UserData {
public:
    // First saves what the last reader could not. A file that can't be read is set aside under another
    // name, so that no later save writes over it, and made anew from the last reader's database.
    static UserData read(const QString& folder);

    void addTo(BookBuilder& book);

    const QStringList& log() const { return _log; } // what was set aside, for the reader's log
    // Why the book must stay closed, lest something is lost; empty when all is well.
    const QString& error() const { return _error; }

private:
    runtime::Value readFile(const QString& path, runtime::Value::Type kind);
    bool replace(const QString& path);
    void stayClosed(const QString& reason);

    std::vector<ResourceRow> _resources;
    std::vector<LinkRow> _links;
    runtime::Value _virtualClasses;
    QStringList _log;
    QString _error;
};

} // namespace books
