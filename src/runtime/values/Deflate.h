#pragma once

#include <QByteArray>

#include <optional>

namespace runtime::deflate {

// Raw DEFLATE: no header before the packed bytes, no checksum behind them.
QByteArray pack(QByteArrayView bytes);
// None when the bytes are damaged or cut off, or unpack to more than `limit` bytes. What follows the
// end of the packed bytes is ignored.
std::optional<QByteArray> unpack(QByteArrayView packed, qsizetype limit = qsizetype(1) << 31);

} // namespace runtime::deflate
