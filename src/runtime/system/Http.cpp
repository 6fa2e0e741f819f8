#include "runtime/system/Http.h"

#include <QCoreApplication>
#include <QMetaEnum>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QPointer>

namespace runtime::http {

namespace {
QNetworkAccessManager& network()
{
    static QPointer<QNetworkAccessManager> manager;
    if (!manager)
        manager = new QNetworkAccessManager(QCoreApplication::instance());
    return *manager;
}

int statusOf(const QNetworkReply& reply)
{
    return reply.attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
}
} // namespace

QNetworkReply* get(const QUrl& address, qint64 bufferSize)
{
    const bool isWebAddress = address.scheme() == "http" || address.scheme() == "https";
    QNetworkRequest request(isWebAddress ? address : QUrl());
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
    request.setRawHeader("Accept-Encoding", "identity"); // so that the announced length is the real one
    auto* reply = network().get(request);
    const auto limit = [reply, bufferSize] {
        reply->setReadBufferSize(bufferSize);
    };
    limit();
    QObject::connect(reply, &QNetworkReply::metaDataChanged, reply, limit); // a redirect forgets it
    return reply;
}

void drop(QNetworkReply* reply, const QObject& listener)
{
    QObject::disconnect(reply, nullptr, &listener, nullptr);
    reply->deleteLater(); // which also takes it off the line
}

bool isSuccess(const QNetworkReply& reply)
{
    return reply.error() == QNetworkReply::NoError && statusOf(reply) / 100 == 2;
}

QString failureText(const QNetworkReply& reply)
{
    const auto reasons = QMetaEnum::fromType<QNetworkReply::NetworkError>();
    auto text = QStringLiteral("%1 - %2").arg(reply.error()).arg(reasons.valueToKey(reply.error()));
    if (const int status = statusOf(reply))
        text += QStringLiteral(" (%1)").arg(status);
    return text;
}

} // namespace runtime::http
