/*
 * Looks up settings in the environment, then in a file, then in the caller's fallback, and brings
 * server addresses into one form. The file is read at the first question and kept, so changes to
 * it count from the next start.
 */
#include "runtime/system/Settings.h"

#include "runtime/system/Http.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QHash>
#include <QSet>
#include <QStandardPaths>
#include <QUrl>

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
    // Only the first "=" divides: "A=b=c" sets A to "b=c". A line without one sets an empty value,
    // which counts as not set.
    for (const auto& line : QString::fromUtf8(file.readAll()).split(u'\n'))
        settings.insert(line.section(u'=', 0, 0).trimmed(), line.section(u'=', 1).trimmed());
    return settings;
}

void warnOnce(const char* name, const QString& address)
{
    static QSet<QString> known;
    if (known.contains(address))
        return;
    known.insert(address);
    qWarning("The connection to %s is not encrypted", name);
}
} // namespace

QString setting(const char* name, const QString& fallback)
{
    static const auto file = readSettingsFile();
    // A variable that is set but empty hides the file's value, and the fallback is taken.
    const auto value = qEnvironmentVariable(name, file.value(QString::fromLatin1(name)));
    return value.isEmpty() ? fallback : value;
}

QString serverSetting(const char* name, const QString& fallback)
{
    auto address = setting(name, fallback);
    if (!address.contains("://"))
        address.prepend("https://");
    while (address.endsWith(u'/'))
        address.chop(1);
    if (!http::isPrivate(address))
        warnOnce(name, address);
    return address;
}

QString storageFolder()
{
    const auto usual = QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/tessaro";
    return setting("TESSARO_STORAGE", usual);
}

QString applicationFolder()
{
    return QDir::cleanPath(QCoreApplication::applicationDirPath() + "/..");
}

} // namespace runtime
