#pragma once

#include <QString>

namespace runtime {

// Files travel through the engine as "file://" addresses, some of them with percent escapes, some decoded.
QString fileAddress(const QString& file); // with escapes
QString decoded(const QString& address); // for whoever wants it without
QString localFile(const QString& address); // of either form; empty when it isn't one of a file

// Where a name leads from a folder; empty when it leads out of it.
QString fileInside(const QString& folder, const QString& name);
bool isInside(const QString& folder, const QString& file); // links followed

} // namespace runtime
