#pragma once

#include "books/Database.h"

namespace books {

// The conditions of a statement, which must all hold, and the values bound to them.
class Conditions {
public:
    void equals(const char* column, const runtime::Value& value);
    void isOneOf(const char* column, const std::vector<runtime::Value>& values); // none: nothing matches
    void isNoneOf(const char* column, const std::vector<runtime::Value>& values);
    // Title or description, by what is read.
    void contains(const runtime::Value& text);
    void isPlacedInBook(const runtime::Value& book); // of a resource

    bool isEmpty() const { return _texts.isEmpty(); }
    QString where() const { return " WHERE " + _texts.join(" AND "); }
    const Database::Values& values() const { return _values; }

private:
    void isIn(const char* column, const char* relation, const std::vector<runtime::Value>& values);

    QStringList _texts;
    Database::Values _values;
};

// Requests name what they look for in several forms: a list, whose objects hold it under the key, or one
// value. Ids may also be a text that separates them with commas.
std::vector<runtime::Value> namedIn(const runtime::Value& value, const char* key = "");
std::vector<runtime::Value> idsIn(const runtime::Value& value);

} // namespace books
