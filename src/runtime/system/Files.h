#pragma once

#include <QString>

namespace runtime {

// A whole file at once, in the folders that it needs. False: what was there before is still there.
bool writeFile(const QString& path, const QByteArray& content);

} // namespace runtime
