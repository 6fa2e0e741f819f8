#pragma once

#include <QtCore>

namespace service {

struct Request {
    QByteArray method;
    QByteArray path; // as sent, without the query
    QHash<QByteArray, QByteArray> headers; // names in lower case
    QByteArray body;

    // The path's decoded segments: "/a/b%2Fc/" gives "a", "b/c" and "".
    QStringList segments() const;

    // The fields of a form that was sent as the body.
    QHash<QString, QString> form() const;
};

struct Response {
    int status = 200;
    QByteArray type = "text/plain; charset=utf-8";
    QByteArray body;
    QString file; // sent instead of the body, with its length and its date
    QByteArray location;

    static Response json(const QJsonDocument&);
    static Response ofFile(const QString& path, const QByteArray& type);
    static Response ofStatus(int status);
    static Response redirect(const QByteArray& location);
};

// "HTTP/1.1 200 OK"
QByteArray statusLine(int status);

// "Tue, 22 Dec 2026 20:20:00 GMT"
QByteArray httpDate(const QDateTime&);

} // namespace service
