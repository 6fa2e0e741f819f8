#pragma once

#include <QString>

namespace samplebook {

// Makes the files of a folder that lie there as recipes: "map.png.drawing" becomes "map.png". Folders named
// like archives ("data.zip") are packed. samples/README.md lists the kinds. Throws std::runtime_error.
void followRecipes(const QString& folder, const QString& drawings);

} // namespace samplebook
