#include "runtime/values/Json.h"

#include "runtime/values/Numbers.h"

#include <cmath>

namespace runtime::json {
namespace {

constexpr int DeepestLevel = 512;

// Qt's own reader refuses a single text or number and sorts the keys.
class Reader {
public:
    explicit Reader(QByteArrayView text)
        : _at(text.data())
        , _end(text.data() + text.size())
    {
    }

    std::optional<Value> document()
    {
        if (QByteArrayView(_at, _end).startsWith("\xEF\xBB\xBF"))
            _at += 3;
        Value value;
        if (!read(value, 0))
            return {};
        skipBlanks();
        return _at == _end ? std::optional(value) : std::nullopt;
    }

private:
    void skipBlanks()
    {
        while (_at != _end && (*_at == ' ' || *_at == '\n' || *_at == '\r' || *_at == '\t'))
            ++_at;
    }
    bool take(char expected)
    {
        skipBlanks();
        if (_at == _end || *_at != expected)
            return false;
        ++_at;
        return true;
    }
    bool takeWord(QByteArrayView word)
    {
        if (!QByteArrayView(_at, _end).startsWith(word))
            return false;
        _at += word.size();
        return true;
    }

    bool read(Value& value, int level)
    {
        skipBlanks();
        if (_at == _end || level > DeepestLevel)
            return false;
        switch (*_at) {
        case '{':
            return readObject(value, level);
        case '[':
            return readList(value, level);
        case '"': {
            QString text;
            const bool isWhole = readText(text);
            value = text;
            return isWhole;
        }
        case 't':
            value = true;
            return takeWord("true");
        case 'f':
            value = false;
            return takeWord("false");
        case 'n':
            value = nullptr;
            return takeWord("null");
        default:
            return readNumber(value);
        }
    }

    bool readObject(Value& value, int level)
    {
        ++_at;
        value = Value::object();
        if (take('}'))
            return true;
        do {
            QString key;
            Value entry;
            skipBlanks();
            if (!readText(key) || !take(':') || !read(entry, level + 1))
                return false;
            value.set(key, std::move(entry));
        } while (take(','));
        return take('}');
    }

    bool readList(Value& value, int level)
    {
        ++_at;
        std::vector<Value> items;
        if (!take(']')) {
            do {
                if (!read(items.emplace_back(), level + 1))
                    return false;
            } while (take(','));
            if (!take(']'))
                return false;
        }
        value = Value::list(std::move(items));
        return true;
    }

    bool readNumber(Value& value)
    {
        const auto* start = _at;
        const auto digits = [this] {
            const auto* first = _at;
            while (_at != _end && *_at >= '0' && *_at <= '9')
                ++_at;
            return _at != first;
        };
        if (*_at == '-')
            ++_at;
        const bool startsWithZero = _at != _end && *_at == '0';
        const auto* whole = _at;
        if (!digits() || (startsWithZero && _at - whole > 1))
            return false;
        if (_at != _end && *_at == '.' && (++_at, !digits()))
            return false;
        if (_at != _end && (*_at == 'e' || *_at == 'E')) {
            ++_at;
            if (_at != _end && (*_at == '+' || *_at == '-'))
                ++_at;
            if (!digits())
                return false;
        }
        value = decimalNumber({ start, std::size_t(_at - start) });
        return true;
    }

    bool readText(QString& text)
    {
        if (_at == _end || *_at != '"')
            return false;
        ++_at;
        while (true) {
            const auto* start = _at;
            while (_at != _end && *_at != '"' && *_at != '\\' && static_cast<uchar>(*_at) >= 0x20)
                ++_at;
            if (_at == _end || static_cast<uchar>(*_at) < 0x20)
                return false;
            text += QString::fromUtf8(start, _at - start);
            if (*_at++ == '"')
                return true;
            if (!readEscape(text))
                return false;
        }
    }

    bool readEscape(QString& text)
    {
        static constexpr QByteArrayView names = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
        if (_at == _end)
            return false;
        const char name = *_at++;
        if (name == 'u') {
            bool isHex = _end - _at >= 4;
            const auto code = isHex ? QByteArray::fromRawData(_at, 4).toUShort(&isHex, 16) : ushort(0);
            if (!isHex)
                return false;
            _at += 4;
            text += QChar(code);
            return true;
        }
        const auto index = names.indexOf(name);
        if (index < 0)
            return false;
        text += QLatin1Char(meanings[index]);
        return true;
    }

    const char* _at;
    const char* _end;
};

void writeEscape(QString& out, QChar letter)
{
    switch (letter.unicode()) {
    case '"':
    case '\\':
        out += u'\\';
        out += letter;
        break;
    case '\n':
        out += u"\\n";
        break;
    case '\r':
        out += u"\\r";
        break;
    case '\t':
        out += u"\\t";
        break;
    default:
        out += QString(QLatin1String("\\u%1")).arg(letter.unicode(), 4, 16, QLatin1Char('0'));
    }
}

void writeText(QString& out, const QString& text)
{
    out += u'"';
    const auto* written = text.cbegin();
    for (const auto& letter : text) {
        if (letter >= u' ' && letter != u'"' && letter != u'\\')
            continue;
        out += QStringView(written, &letter);
        writeEscape(out, letter);
        written = &letter + 1;
    }
    out += QStringView(written, text.cend());
    out += u'"';
}

bool isLeftOut(const Value& value)
{
    return value.isUndefined() || value.isFunction();
}

void write(QString& out, const Value& value, int level)
{
    const char16_t* separator = u"";
    const auto separate = [&] {
        out += QStringView(std::exchange(separator, u","));
    };

    switch (level > DeepestLevel ? Value::Type::Null : value.type()) {
    case Value::Type::Boolean:
        out += QLatin1String(value.toBool() ? "true" : "false");
        break;
    case Value::Type::Number:
        out += std::isfinite(value.toNumber()) ? numberText(value.toNumber()) : QStringLiteral("null");
        break;
    case Value::Type::Text:
    case Value::Type::Bytes:
        writeText(out, value.toText());
        break;
    case Value::Type::List:
        out += u'[';
        for (const auto& item : value.items()) {
            separate();
            write(out, item, level + 1);
        }
        out += u']';
        break;
    case Value::Type::Object:
        out += u'{';
        for (const auto& [key, entry] : value.entries()) {
            if (isLeftOut(entry))
                continue;
            separate();
            writeText(out, key);
            out += u':';
            write(out, entry, level + 1);
        }
        out += u'}';
        break;
    default:
        out += QLatin1String("null");
    }
}

} // namespace

std::optional<Value> parse(QByteArrayView utf8)
{
    return Reader(utf8).document();
}
std::optional<Value> parse(QStringView text)
{
    return parse(text.toUtf8());
}

QString write(const Value& value)
{
    QString out;
    write(out, value, 0);
    return out;
}

QByteArray writeUtf8(const Value& value)
{
    return write(value).toUtf8();
}

} // namespace runtime::json
