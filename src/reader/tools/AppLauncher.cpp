/*
 * Hands files to whichever other application opens them, through OtherApplications; Android's
 * calls go by way of launchApp, the iPad's straight there.
 */
#include "reader/tools/AppLauncher.h"

#include "runtime/system/OtherApplications.h"

#include <QStandardPaths>

using runtime::OtherApplications;

namespace reader {

bool AppLauncher::launchApp(const QString& application, const QString& parameter)
{
    // Only GENERIC with a file starts anything; the other names answer false.
    return application == GENERIC && !parameter.isEmpty() && OtherApplications::current().openFile(parameter);
}

bool FileLauncher::launchFile(const QString& path)
{
    return AppLauncher::launchApp(AppLauncher::GENERIC, path);
}

bool FileLauncherIOS::launchFile(const QString& name)
{
    const auto documents = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
    return OtherApplications::current().openFile(documents + '/' + name);
}

} // namespace reader
