#include "runtime/system/Settings.h"

#include <QFile>
#include <QHash>
#include <QStandardPaths>

namespace runtime {

namespace {
// Lines of the form NAME=value; the last one counts.
QHash<QString, QString> readSettingsFile()
{
    const auto usual = QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation);
    QFile file(qEnvironmentVariable("TESSARO_SETTINGS", usual + "/tessaro/settings.conf"));
    QHash<QString, QString> settings;
    if (!file.open(QIODevice::ReadOnly))
        return settings;
    for (const auto& line : QString::fromUtf8(file.readAll()).split(u'\n'))
        settings.insert(line.section(u'=', 0, 0).trimmed(), line.section(u'=', 1).trimmed());
    return settings;
}
} // namespace

QString setting(const char* name, const QString& fallback)
{
    static const auto file = readSettingsFile();
    const auto value = qEnvironmentVariable(name, file.value(QString::fromLatin1(name)));
    return value.isEmpty() ? fallback : value;
}

QString storageFolder()
{
    const auto usual = QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/tessaro";
    return setting("TESSARO_STORAGE", usual);
}

} // namespace runtime
