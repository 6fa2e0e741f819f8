#pragma once

#include <QString>

class QFile;

namespace runtime {

// A whole file at once, in the folders that it needs. False: what was there before is still there.
bool writeFile(const QString& path, const QByteArray& content);
// The same for a copy that can be made again: nobody waits for the disk.
bool writeCopy(const QString& path, const QByteArray& content);

// These wait until the disk has what was written. A new name counts only once its folder is there, too.
bool flush(const QFile& file);
void flushFolder(const QString& folder);
// The disk begins to take what was written from here on, so that a later flush needn't wait for all of it.
void startFlush(const QFile& file, qint64 from = 0);

} // namespace runtime
