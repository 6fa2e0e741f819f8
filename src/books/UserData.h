#pragma once

#include "books/BookBuilder.h"

namespace books {

// What the user has made, in this book and in others, from the JSON files in the user's storage.
class UserData {
public:
    // A file that can't be read is set aside under another name, so that no later save writes over it.
    static UserData read(const QString& folder);

    void addTo(BookBuilder& book);

    // Damaged files, under their new names.
    const QStringList& damaged() const { return _damaged; }
    // A damaged file that can't be set aside either: the book must then stay closed. Empty when all is well.
    const QString& error() const { return _error; }

private:
    runtime::Value readFile(const QString& path, runtime::Value::Type kind);
    void setAside(const QString& path);

    std::vector<ResourceRow> _resources;
    std::vector<LinkRow> _links;
    runtime::Value _virtualClasses;
    QStringList _damaged;
    QString _error;
};

} // namespace books
