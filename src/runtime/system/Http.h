#pragma once

#include <QUrl>

#include <chrono>

class QNetworkReply;
class QObject;

// What all web requests have in common.
namespace runtime::http {

// Only web addresses are asked, and none that is less safe than the one before is followed. With a
// buffer size nothing more is received than somebody has room for, who also decides how long to wait.
// The caller drops the reply.
QNetworkReply* get(const QUrl& address, qint64 bufferSize = 0);

// No other server gets to see what is posted, whatever this one answers. Values of forms go as they were
// typed.
using Form = std::vector<std::pair<QString, QString>>;
QNetworkReply* post(const QUrl& address, const Form& form);
QNetworkReply* postJson(const QUrl& address, const QByteArray& json);
// A value of an answer in the encoding of forms; empty when it has none of that name.
QString formValue(const QByteArray& form, const QByteArray& name);

// Any other answer fails after so long a silence: half a minute, unless a test is less patient.
void setPatience(std::chrono::milliseconds silence);

// What is asked from here on gets new connections: on those of a network that is gone it might wait in vain.
// What is under way goes on, and cookies stay.
void renewConnections();

// Whether nobody can read along: the way is encrypted, or doesn't leave this device.
bool isPrivate(const QUrl& address);

// Ends a request that nobody waits for any more; `listener` hears nothing further.
void drop(QNetworkReply* reply, const QObject& listener);

// Whether the whole answer came, with a status of success.
bool isSuccess(const QNetworkReply& reply);

// Whether the server is there: it refuses the request at most.
bool isAnswered(const QNetworkReply& reply);

// Number, status and reason, without the address: it may hold a password.
QString failureText(const QNetworkReply& reply);

} // namespace runtime::http
