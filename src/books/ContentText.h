#pragma once

#include "runtime/values/Json.h"

#include <charconv>

namespace books {

// The JSON text of an object, written key by key. An import makes thousands of them and looks at none
// again, so it spares itself the objects, and writes all texts in one place.
class ContentText {
public:
    template <std::same_as<bool> Flag> // a template, so that no text turns into a flag
    void add(std::string_view key, Flag flag)
    {
        begin(key) += flag ? "true" : "false";
    }
    void add(std::string_view key, double number) // a finite one
    {
        char digits[32];
        begin(key).append(digits, std::to_chars(digits, digits + sizeof digits, number).ptr);
    }
    void add(std::string_view key, const QString& text)
    {
        begin(key) += runtime::json::writeUtf8(text).toStdString();
    }
    void addNull(std::string_view key) { begin(key) += "null"; }

    // The finished text; what is added next begins another one.
    QString take()
    {
        _text += _text.empty() ? "{}" : "}";
        const auto text = QString::fromUtf8(_text.data(), qsizetype(_text.size()));
        _text.clear();
        return text;
    }

private:
    std::string& begin(std::string_view key)
    {
        return _text.append(_text.empty() ? "{\"" : ",\"").append(key).append("\":");
    }

    std::string _text;
};

} // namespace books
