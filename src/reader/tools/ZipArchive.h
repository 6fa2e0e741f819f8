#pragma once

#include <QString>

namespace reader {

// Unpacks an archive into a folder. What can't be read, or would lie outside the folder, is left out.
// False when it can't be read as an archive at all, when the disk is full, or would be: none in a book
// unpacks to so much.
bool unzip(const QString& archive, const QString& folder);

} // namespace reader
