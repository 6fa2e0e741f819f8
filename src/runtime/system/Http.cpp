/*
 * Sends web requests through one shared network manager and helps to read the replies. get() and
 * both kinds of post go through requestFor(), which lets only web addresses pass and sets how
 * redirects are treated. Callers own the replies in practice and let go of them with drop().
 * renewConnections() swaps the manager, while replies under way finish on the old one.
 */
#include "runtime/system/Http.h"

#include <QCoreApplication>
#include <QHostAddress>
#include <QMetaEnum>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QPointer>

namespace runtime::http {

namespace {
std::chrono::milliseconds patience = std::chrono::seconds(30);

QPointer<QNetworkAccessManager>& network()
{
    // The application object owns the manager and deletes it; the pointer then turns null and the
    // next call makes a new one.
    static QPointer<QNetworkAccessManager> manager;
    if (!manager)
        manager = new QNetworkAccessManager(QCoreApplication::instance());
    return manager;
}

int statusOf(const QNetworkReply& reply)
{
    return reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
}

QNetworkRequest requestFor(const QUrl& address, QNetworkRequest::RedirectPolicy redirects)
{
    const bool isWebAddress = address.scheme() == "http" || address.scheme() == "https";
    // Any other scheme, such as "file", becomes an empty address, so that the request fails
    // instead of reading from the device.
    QNetworkRequest request(isWebAddress ? address : QUrl());
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, redirects);
    return request;
}

QNetworkReply* post(const QUrl& address, const char* type, const QByteArray& body)
{
    // A redirect to another origin is refused, so the body goes nowhere else.
    auto request = requestFor(address, QNetworkRequest::SameOriginRedirectPolicy);
    request.setHeader(QNetworkRequest::ContentTypeHeader, type);
    request.setTransferTimeout(int(patience.count()));
    return network()->post(request, body);
}
} // namespace

QNetworkReply* get(const QUrl& address, qint64 bufferSize)
{
    auto request = requestFor(address, QNetworkRequest::NoLessSafeRedirectPolicy);
    request.setRawHeader("Accept-Encoding", "identity"); // so that the announced length is the real one
    if (bufferSize == 0)
        request.setTransferTimeout(int(patience.count()));
    else // after a redirect that isn't followed, Qt may wait for ever for the next answer on the same line
        request.setRawHeader("Connection", "close");
    auto* reply = network()->get(request);
    const auto limit = [reply, bufferSize] {
        reply->setReadBufferSize(bufferSize);
    };
    limit();
    QObject::connect(reply, &QNetworkReply::metaDataChanged, reply, limit); // a redirect forgets it
    return reply;
}

QNetworkReply* post(const QUrl& address, const Form& form)
{
    QByteArray body;
    for (const auto& [name, value] : form)
        body += '&' + QUrl::toPercentEncoding(name) + '=' + QUrl::toPercentEncoding(value);
    // Drops the first "&": "&a=1&b=2" becomes "a=1&b=2", and an empty form stays empty.
    return post(address, "application/x-www-form-urlencoded", body.mid(1));
}

QNetworkReply* postJson(const QUrl& address, const QByteArray& json)
{
    return post(address, "application/json", json);
}

QString formValue(const QByteArray& form, const QByteArray& name)
{
    for (const auto& field : form.split('&')) {
        // "+" is replaced before the escapes are decoded, so that an escaped plus survives:
        // "a%2Bb+c" gives "a+b c". The first field of that name counts.
        if (field.startsWith(name + '='))
            return QUrl::fromPercentEncoding(field.mid(name.size() + 1).replace('+', ' '));
    }
    return {};
}

void setPatience(std::chrono::milliseconds silence)
{
    patience = silence;
}

void renewConnections()
{
    // Qt can close connections only together with all that runs on them.
    auto* before = network().data();
    network() = new QNetworkAccessManager(QCoreApplication::instance());
    // The new manager becomes the owner of the jar, so the cookies outlive the old one.
    network()->setCookieJar(before->cookieJar());

    const auto endWhenIdle = [before] {
        // While a reply sends destroyed(), it is no longer a QNetworkReply to findChildren(), so
        // the last one to go finds the list empty.
        if (before->findChildren<QNetworkReply*>().isEmpty())
            before->deleteLater();
    };
    for (auto* reply : before->findChildren<QNetworkReply*>())
        QObject::connect(reply, &QObject::destroyed, before, endWhenIdle);
    // Nothing may be running at all, and then no reply would ever set this off.
    endWhenIdle();
}

bool isPrivate(const QUrl& address)
{
    return address.scheme() == "https" || address.host() == "localhost"
        || QHostAddress(address.host()).isLoopback();
}

void drop(QNetworkReply* reply, const QObject& listener)
{
    // First, so that the listener hears nothing of the reply's end.
    QObject::disconnect(reply, nullptr, &listener, nullptr);
    reply->deleteLater(); // which also takes it off the line
}

bool isSuccess(const QNetworkReply& reply)
{
    return reply.error() == QNetworkReply::NoError && statusOf(reply) / 100 == 2;
}

bool isAnswered(const QNetworkReply& reply)
{
    const auto status = statusOf(reply);
    // A 404 is an answer; 0, when no status came, and 503 are not.
    return status > 0 && status < 500;
}

QString failureText(const QNetworkReply& reply)
{
    const auto reasons = QMetaEnum::fromType<QNetworkReply::NetworkError>();
    // A missing page reads "203 - ContentNotFoundError (404)".
    auto text = QStringLiteral("%1 - %2").arg(reply.error()).arg(reasons.valueToKey(reply.error()));
    if (const int status = statusOf(reply))
        text += QStringLiteral(" (%1)").arg(status);
    return text;
}

} // namespace runtime::http
