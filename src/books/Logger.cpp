/*
 * Joins the values of a message with spaces, prints it and appends it to a file named after the
 * UTC time of the first write to it. The folder is looked for on each write until one is found;
 * before that a message goes only to the console. When an existing log folder beside the
 * application is chosen, its old files are deleted before the new one is made.
 */
#include "books/Logger.h"

#include "books/PathUtil.h"
#include "runtime/system/Settings.h"
#include "runtime/values/Json.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QUrl>

namespace books {

namespace {

constexpr int KeptFiles = 10;

QString textOf(const runtime::Value& value)
{
    return value.isText() ? value.toText() : runtime::json::write(value);
}

// The names are times, so the lowest numbers are the oldest.
QString deleteOldest(const QDir& folder)
{
    auto names = folder.entryList(QDir::Files);
    // A name that isn't a number counts as 0 and so is among the first to go.
    std::sort(names.begin(), names.end(),
        [](const QString& one, const QString& other) { return one.toDouble() < other.toDouble(); });

    QString complaints;
    // With 13 files the three oldest go. With ten or fewer the signed bound is zero or negative,
    // and the loop doesn't run.
    for (qsizetype i = 0; i < names.size() - KeptFiles; ++i) {
        const auto path = folder.filePath(names[i]);
        if (!QFile::remove(path))
            complaints += "[Logger] error deleting file " + QUrl::fromLocalFile(path).toString() + '\n';
    }
    return complaints;
}

} // namespace

void Logger::write(const std::vector<runtime::Value>& values)
{
    QString message;
    for (const auto& value : values)
        message += ' ' + textOf(value);
    qInfo().noquote() << message.mid(1);

    if (_folder.isEmpty())
        message.prepend(chooseFolder());
    if (_folder.isEmpty())
        return;
    if (_file.isEmpty())
        _file = QDateTime::currentDateTimeUtc().toString(QStringLiteral("yyyyMMddHHmmss"));

    QFile file(QDir(_folder).filePath(_file));
    if (file.open(QIODevice::Append))
        file.write('\n' + message.toUtf8());
}

// Answers what is to be reported at the head of the next message.
QString Logger::chooseFolder()
{
    const auto& application = PathUtil::getInstance().appDirectory();
    // While this folder is missing, _folder stays empty and the next message tries again.
    if (application.isEmpty() || !QDir(application).exists())
        return {};

    const QDir logs(QDir(application).filePath(QStringLiteral("logs")));
    if (logs.exists()) {
        _folder = logs.path();
        return deleteOldest(logs);
    }
    if (QDir().mkpath(logs.path())) {
        _folder = logs.path();
        return {};
    }
    // An installed application may not write beside itself.
    _folder = runtime::storageFolder() + "/logs";
    QDir().mkpath(_folder);
    return {};
}

} // namespace books
