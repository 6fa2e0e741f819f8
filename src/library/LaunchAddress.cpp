/*
 * Splits a launch address at "&" and "=" and keeps the decoded values of the known keys, the last
 * one when a key is repeated.
 */
#include "library/LaunchAddress.h"

#include <QRegularExpression>
#include <QStringDecoder>

namespace library {

namespace {
const QStringList Keys{ "login", "password", "profil" };

// None when a percent sign starts no byte, or when the bytes are no UTF-8.
std::optional<QString> percentDecoded(const QString& text)
{
    // fromPercentEncoding() reports no error, so "100%" or "%4" has to be caught before it.
    static const QRegularExpression stray("%(?![0-9A-Fa-f]{2})");
    if (text.contains(stray))
        return std::nullopt;

    QStringDecoder decode(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    // The conversion to QString runs the decoder, so hasError() has to come after it: "%C3%A9"
    // gives "é", a lone "%E9" is an error.
    const QString decoded = decode(QByteArray::fromPercentEncoding(text.toUtf8()));
    if (decode.hasError())
        return std::nullopt;
    return decoded;
}
} // namespace

LaunchAddress::LaunchAddress(const QString& address)
{
    const auto slashes = address.indexOf("//");
    const auto pairs = address.mid(slashes < 0 ? 1 : slashes + 2);
    for (const auto& pair : pairs.split(u'&')) {
        const auto parts = pair.split(u'=');
        if (parts.size() < 2 || !Keys.contains(parts[0]))
            continue;
        // Decoded after the splitting, so that "a%26b" stays one value, "a&b".
        const auto value = percentDecoded(parts[1]);
        if (!value) {
            _isReadable = false;
            return;
        }
        _values.insert(parts[0], *value);
    }
}

std::optional<QString> LaunchAddress::value(const QString& key) const
{
    const auto found = _values.find(key);
    return found == _values.end() ? std::nullopt : std::optional(*found);
}

} // namespace library
