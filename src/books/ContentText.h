#pragma once

#include "runtime/values/Json.h"

#include <cmath>

namespace books {

// The JSON text of an object, written key by key. An import makes thousands of them and looks at none
// again, so it spares itself the objects, and writes all texts in one place.
class ContentText {
public:
    template <std::same_as<bool> Flag> // a template, so that no text turns into a flag
    void add(QLatin1String key, Flag flag)
    {
        begin(key) += flag ? u"true" : u"false";
    }
    void add(QLatin1String key, double number)
    {
        begin(key) += std::isfinite(number) ? runtime::numberText(number) : QStringLiteral("null");
    }
    void add(QLatin1String key, const QString& text) { begin(key) += runtime::json::write(text); }
    void addNull(QLatin1String key) { begin(key) += u"null"; }

    // The finished text; what is added next begins another one.
    QString take()
    {
        _text += _text.isEmpty() ? u"{}" : u"}";
        const QString text(_text.constData(), _text.size());
        _text.resize(0);
        return text;
    }

private:
    QString& begin(QLatin1String key)
    {
        _text += _text.isEmpty() ? u"{\"" : u",\"";
        _text += key;
        return _text += u"\":";
    }

    QString _text;
};

} // namespace books
