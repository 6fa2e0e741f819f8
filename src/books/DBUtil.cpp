#include "books/DBUtil.h"

#include <QRegularExpression>

namespace books {

QDateTime DBUtil::parseUTCDate(const QString& text)
{
    static const QRegularExpression shape(
        QStringLiteral("([0-9]{4}-[0-9]{2}-[0-9]{2}T[0-9]{2}:[0-9]{2}:[0-9]{2})Z"));

    const auto found = shape.match(text);
    if (!found.hasMatch())
        return {};
    auto date = QDateTime::fromString(found.captured(1), Qt::ISODate);
    date.setTimeSpec(Qt::UTC);
    return date;
}

QString DBUtil::stringifyUTCDate(const QDateTime& date)
{
    return date.toUTC().toString(QStringLiteral("yyyy-MM-dd'T'HH:mm:ss'Z'"));
}

} // namespace books
