#include "books/DBUtil.h"

#include <QRegularExpression>

namespace books {

QDateTime DBUtil::parseUTCDate(const QString& text)
{
    static const QRegularExpression shape(
        QStringLiteral("[0-9]{4}-[0-9]{2}-[0-9]{2}T[0-9]{2}:[0-9]{2}:[0-9]{2}Z"));

    // With its "Z" the text is never taken for local time, in which an hour a year is missing.
    const auto found = shape.match(text);
    return found.hasMatch() ? QDateTime::fromString(found.captured(), Qt::ISODate) : QDateTime();
}

QString DBUtil::stringifyUTCDate(const QDateTime& date)
{
    return date.toUTC().toString(QStringLiteral("yyyy-MM-dd'T'HH:mm:ss'Z'"));
}

} // namespace books
