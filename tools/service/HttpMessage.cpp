/*
 * Decodes what a request carries and builds the common responses, with status line and date in the
 * form that HTTP uses. Nothing here changes shared state, so the clients' threads can call it side
 * by side.
 */
#include "service/HttpMessage.h"

namespace service {

QStringList Request::segments() const
{
    QStringList segments;
    // Split first, then decode: the other way round, an encoded slash would cut its segment in
    // two.
    for (const auto& segment : path.mid(1).split('/'))
        segments << QString::fromUtf8(QByteArray::fromPercentEncoding(segment));
    return segments;
}

QHash<QString, QString> Request::form() const
{
    const auto decoded = [](QByteArray text) {
        // The plus signs go first, or the plus that "%2B" stands for would become a space as well.
        return QString::fromUtf8(QByteArray::fromPercentEncoding(text.replace('+', ' ')));
    };
    QHash<QString, QString> fields;
    for (const auto& field : body.split('&')) {
        const auto equals = field.indexOf('=');
        // A field without a name or without "=" is dropped; of a name sent twice the last value
        // stays.
        if (equals > 0)
            fields.insert(decoded(field.left(equals)), decoded(field.mid(equals + 1)));
    }
    return fields;
}

Response Response::json(const QJsonDocument& document)
{
    return { .type = "application/json; charset=utf-8", .body = document.toJson(QJsonDocument::Compact) };
}

Response Response::ofFile(const QString& path, const QByteArray& type)
{
    // An empty path is no file either, so a product that is only announced gives 404.
    if (!QFileInfo(path).isFile())
        return ofStatus(404);
    return { .type = type, .file = path };
}

Response Response::ofStatus(int status)
{
    return { .status = status, .body = statusLine(status) + "\n" };
}

Response Response::redirect(const QByteArray& location)
{
    auto response = ofStatus(302);
    response.location = location;
    return response;
}

QByteArray statusLine(int status)
{
    static const QHash<int, QByteArray> reasons{
        { 200, "OK" },
        { 302, "Found" },
        { 400, "Bad Request" },
        { 403, "Forbidden" },
        { 404, "Not Found" },
        { 500, "Internal Server Error" },
        { 503, "Service Unavailable" },
    };
    return "HTTP/1.1 " + QByteArray::number(status) + " " + reasons.value(status, "Unknown");
}

QByteArray httpDate(const QDateTime& time)
{
    // The C locale keeps the names of days and months English, whatever the system's language.
    return QLocale::c().toString(time.toUTC(), u"ddd, dd MMM yyyy hh:mm:ss 'GMT'").toLatin1();
}

} // namespace service
