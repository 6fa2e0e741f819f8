#pragma once

#include <QString>

namespace library::Base64 {

// Standard Base64 of a text whose characters are taken as one byte each, without UTF-8. Only a text
// with characters that need more than a byte is taken in UTF-8 as a whole.
QString encode(const QString& text);
// The text of one character a byte.
QString decode(const QString& text);

} // namespace library::Base64
