#pragma once

#include <QString>

namespace library::Covers {

// Where to find the cover of that name: in its file, or at the cover server while it is being fetched
// into that file. Nothing without a name.
QString addressOf(const QString& image);

} // namespace library::Covers
