/*
 * Turns text into Base64 and back by way of bytes; text encoded as UTF-8 decodes to one character
 * a byte, not to itself.
 */
#include "library/Base64.h"

#include <algorithm>

namespace library::Base64 {

QString encode(const QString& text)
{
    const bool fits = std::ranges::all_of(text, [](QChar character) { return character.unicode() <= 0xFF; });
    return QString::fromLatin1((fits ? text.toLatin1() : text.toUtf8()).toBase64());
}

QString decode(const QString& text)
{
    return QString::fromLatin1(QByteArray::fromBase64(text.toLatin1()));
}

} // namespace library::Base64
