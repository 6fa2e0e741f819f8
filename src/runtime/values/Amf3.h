#pragma once

#include "runtime/values/Value.h"

namespace runtime::amf3 {

// Reads one AMF3 value from the start of the bytes. None when they are damaged. Dates read as
// numbers (milliseconds since 1970), dictionaries as objects, vectors as lists.
// `used` receives how many bytes the value took. A value that holds more than `mostValues` counts as damaged:
// two bytes are enough for one.
std::optional<Value> read(
    QByteArrayView bytes, qsizetype* used = nullptr, qsizetype mostValues = qsizetype(1) << 31);

// Objects with a class name are written under it. Whole numbers of 29 bits are written as integers.
QByteArray write(const Value& value);

// A point in time for write(), which would take the milliseconds alone for a number.
Value date(double milliseconds);

} // namespace runtime::amf3
