#pragma once

#include <QString>

namespace runtime {

// A setting of the installation: from the environment, else from the settings file. README.md lists them.
QString setting(const char* name, const QString& fallback = {});

// One that names a server, without a "/" at its end. Plain HTTP only where the setting spells it out:
// passwords travel there.
QString serverSetting(const char* name, const QString& fallback);

// Where everything is kept that outlives a run.
QString storageFolder();

// Where the application's own files lie, below "data".
QString applicationFolder();

} // namespace runtime
