/*
 * Lets the user choose through the file dialog, and tells the kind of the file along with its
 * path.
 */
#include "runtime/system/PictureLibrary.h"

#include <QMimeDatabase>
#include <QStandardPaths>

namespace runtime {

void PictureLibrary::choose(const Owner& owner, const Bubble&, const Chosen& chosen)
{
    const auto tell = [chosen](const QString& file) {
        // The part before the slash: "image/png" gives "image".
        chosen({ QMimeDatabase().mimeTypeForFile(file).name().section('/', 0, 0), file });
    };
    FileDialog::current().open(
        owner, tell, QStandardPaths::writableLocation(QStandardPaths::PicturesLocation));
}

} // namespace runtime
