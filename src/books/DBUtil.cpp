#include "books/DBUtil.h"

#include <algorithm>

namespace books {

QDateTime DBUtil::parseUTCDate(const QString& text)
{
    constexpr QStringView shape = u"0000-00-00T00:00:00Z"; // "0" stands for any digit
    const auto fits = [](QChar letter, QChar sign) {
        return sign == u'0' ? letter >= u'0' && letter <= u'9' : letter == sign;
    };
    const auto* date = std::search(text.cbegin(), text.cend(), shape.begin(), shape.end(), fits);

    // With its "Z" the text is never taken for local time, in which an hour a year is missing.
    return date != text.cend() ? QDateTime::fromString(QString(date, shape.size()), Qt::ISODate)
                               : QDateTime();
}

QString DBUtil::stringifyUTCDate(const QDateTime& date)
{
    return date.toUTC().toString(QStringLiteral("yyyy-MM-dd'T'HH:mm:ss'Z'"));
}

} // namespace books
