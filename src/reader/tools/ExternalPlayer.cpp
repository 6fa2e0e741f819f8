/*
 * Hands a copy of a local file to whichever application the system picks for it. The name is
 * cleaned and its ending checked against a list before anything is copied; then the device type
 * decides where the copy goes and which launcher opens it. A failed copy ends the attempt before
 * any launcher is called.
 */
#include "reader/tools/ExternalPlayer.h"

#include "reader/tools/AppLauncher.h"
#include "reader/tools/DeviceUtil.h"
#include "runtime/system/FileAddress.h"
#include "runtime/system/OtherApplications.h"

#include <QDir>
#include <QRegularExpression>
#include <QStandardPaths>
#include <QThreadPool>

namespace reader {
namespace {

const QString CopiesFolder = "tovrinTemp";

// Systems choose the application by the end of the name.
const QStringList Kinds = {
    "pdf", "txt", "rtf", "csv", "epub", "zip", // documents
    "doc", "docx", "xls", "xlsx", "ppt", "pptx", "pps", "ppsx", // of offices
    "odt", "ods", "odp", "odg", "ggb", // and of classrooms
    "png", "jpg", "jpeg", "gif", "bmp", "tif", "tiff", "webp", // pictures
    "mp3", "m4a", "aac", "wav", "ogg", "oga", "flac", "wma", "mid", // sounds
    "mp4", "m4v", "mov", "avi", "wmv", "mpg", "mpeg", "mkv", "webm", "ogv", "flv", "3gp", // videos
};

QString folder(QStandardPaths::StandardLocation location)
{
    return QStandardPaths::writableLocation(location);
}

QString copiesOnDesktops()
{
    return folder(QStandardPaths::DocumentsLocation) + '/' + CopiesFolder;
}

// Drops a leading run of dots, blanks and hyphens, and control characters and separators anywhere:
// "..a:b.pdf" becomes "ab.pdf".
QString cleanName(const QString& name)
{
    static const QRegularExpression unsafe(R"(^[.\s-]+|[\p{C}/\\:*?"<>|])");
    return QString(name).remove(unsafe);
}

// The copy's place; empty when it can't be made.
QString copyInto(const QString& folder, const QString& file, const QString& name)
{
    const auto copy = folder + '/' + name;
    // Must come before the removal below, which would otherwise delete the source itself. A copy
    // that doesn't exist has an empty canonical path and can't match, since the source is known to
    // be a file.
    if (QFileInfo(copy).canonicalFilePath() == QFileInfo(file).canonicalFilePath())
        return copy; // an export that was written there
    // QFile::copy refuses to overwrite, so an earlier copy has to go first.
    QFile::remove(copy);
    if (!QDir().mkpath(folder) || !QFile::copy(file, copy))
        return {};
    QFile::setPermissions(
        copy, QFile::ReadOwner | QFile::WriteOwner | QFile::ReadGroup | QFile::ReadOther); // never to run
    return copy;
}

} // namespace

bool externalPlayer::open(const QString& source)
{
    const QFileInfo file(runtime::localFile(source));
    const auto name = cleanName(file.fileName());
    // The ending is taken from the cleaned name, because that is the one the copy will carry.
    if (!file.isFile() || !Kinds.contains(QFileInfo(name).suffix().toLower()))
        return false;

    const auto device = DeviceUtil::getInstance().deviceType();
    if (device == DeviceUtil::IOS)
        return !copyInto(folder(QStandardPaths::DocumentsLocation), file.filePath(), name).isEmpty()
            && FileLauncherIOS::launchFile(name);
    if (device == DeviceUtil::ANDROID) {
        const auto copies = folder(QStandardPaths::DesktopLocation) + '/' + CopiesFolder;
        const auto copy = copyInto(copies, file.filePath(), name);
        return !copy.isEmpty() && FileLauncher::launchFile(copy);
    }
    const auto copy = copyInto(copiesOnDesktops(), file.filePath(), name);
    return !copy.isEmpty() && runtime::OtherApplications::current().openFile(copy);
}

void externalPlayer::deleteCopies()
{
    // The path is worked out on the calling thread; the worker gets its own string.
    QThreadPool::globalInstance()->start([folder = copiesOnDesktops()] { QDir(folder).removeRecursively(); });
}

} // namespace reader
