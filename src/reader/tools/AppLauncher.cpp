#include "reader/tools/AppLauncher.h"

#include "runtime/system/OtherApplications.h"

#include <QStandardPaths>

using runtime::OtherApplications;

namespace reader {

void AppLauncher::launchApp(const QString& application, const QString& parameter)
{
    if (application == GENERIC && !parameter.isEmpty())
        OtherApplications::current().openFile(parameter);
}

void FileLauncher::launchFile(const QString& path)
{
    AppLauncher::launchApp(AppLauncher::GENERIC, path);
}

void FileLauncherIOS::launchFile(const QString& name)
{
    const auto documents = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
    OtherApplications::current().openFile(documents + '/' + name);
}

} // namespace reader
