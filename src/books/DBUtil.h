#pragma once

#include <QDateTime>

namespace books {

// Points in time as they stand in the database and in the user's files: "2013-02-13T09:29:49Z".
struct DBUtil {
    // The first date found anywhere in the text; an invalid one when there is none.
    static QDateTime parseUTCDate(const QString& text);
    static QString stringifyUTCDate(const QDateTime& date = QDateTime::currentDateTimeUtc());
};

} // namespace books
