#pragma once

#include <QByteArray>

namespace runtime::movies {

// Up to `size` bytes of what was packed; fewer when it is damaged or cut off.
QByteArray unpackedZlib(QByteArrayView packed, qsizetype size);
qsizetype unpackZlib(QByteArrayView packed, uchar* bytes, qsizetype size);

// Packed by LZMA, behind the five bytes that say how.
QByteArray unpackedLzma(QByteArrayView packed, qsizetype size);

} // namespace runtime::movies
