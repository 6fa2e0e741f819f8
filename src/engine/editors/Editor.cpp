/*
 * Writes a finished PDF to a file and reports the end of the export with END_EXPORT_PDF. Outside
 * iOS a save dialog gives the path; on iOS the file goes to a temporary folder, and its address
 * travels in the event. Both ways write through writePdf(), which tells the user when the file
 * can't be written.
 */
#include "engine/editors/Editor.h"

#include "engine/dialogs/CustomAlert.h"
#include "engine/editors/EditorEvent.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/FileDialog.h"
#include "runtime/system/Files.h"
#include "runtime/system/PlatformInfo.h"
#include "runtime/system/TemporaryFolder.h"

#include <QFile>

using namespace runtime;

namespace engine::editors {

void Editor::keepPdf(const QByteArray& pdf, const QString& fileName)
{
    if (!PlatformInfo::current().isIos()) {
        // The lambda holds the bytes itself, so they are still there if the path comes after this
        // method has returned.
        FileDialog::current().save(
            *this, fileName, [this, pdf](const QString& path) { writePdf(pdf, path); });
    } else if (const auto folder = TemporaryFolder::create()) {
        // "Ma carte 1.pdf" becomes "Ma_carte_1.pdf".
        const auto path = folder->path() + '/' + QString(fileName).replace(' ', '_');
        writePdf(pdf, path);
        // The other application reads the file after this method has returned, so it has to stay.
        TemporaryFolder::keepUntilExit(path);
        dispatch(EditorEvent(EditorEvent::END_EXPORT_PDF, Value::object({ { "url", fileAddress(path) } })));
    }
    dispatch(EditorEvent(EditorEvent::END_EXPORT_PDF));
}

void Editor::writePdf(const QByteArray& pdf, const QString& path)
{
    if (writeFile(path, pdf)) {
        // With the owner's rights below this makes 0644: the owner reads and writes, everybody
        // else only reads.
        constexpr auto forOthers = QFile::ReadGroup | QFile::ReadOther;
        QFile::setPermissions(path, QFile::ReadOwner | QFile::WriteOwner | forOthers);
        return;
    }
    std::make_shared<CustomAlert>(
        "Le fichier PDF n’a pas pu être écrit. Vérifiez qu’il reste de la place, et que vous "
        "pouvez écrire à cet endroit.")
        ->open(*this, true);
}

} // namespace engine::editors
