#pragma once

#include "runtime/values/Value.h"

namespace runtime::json {

// Any value at the top level; keys keep their order. None when the text isn't JSON, or is nested
// deeper than 512 levels.
std::optional<Value> parse(QByteArrayView utf8);
std::optional<Value> parse(QStringView text);

// Compact. Undefined values and functions are left out of objects and are null in lists.
QString write(const Value& value);
QByteArray writeUtf8(const Value& value);

} // namespace runtime::json
