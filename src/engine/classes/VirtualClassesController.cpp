#include "engine/classes/VirtualClassesController.h"

#include "runtime/system/Http.h"
#include "runtime/values/Json.h"

#include <QNetworkAccessManager>
#include <QNetworkReply>

using namespace runtime;

namespace engine {
namespace {

// The answer counts only while the listener lives; what is sent arrives all the same.
void hear(QNetworkReply* reply, const QObject& listener, const std::function<void(QNetworkReply&)>& answer)
{
    QObject::connect(reply, &QNetworkReply::finished, &listener, [reply, answer] { answer(*reply); });
    QObject::connect(reply, &QNetworkReply::finished, reply, &QObject::deleteLater);
}

} // namespace

void VirtualClassesController::setUser(const QString& code, bool isTeacher)
{
    _code = code;
    _role = isTeacher ? "teacher" : "pupil";
}

// An empty address is asked in vain. The user's code goes as it is, with whatever "/", "+" and "=" it has.
QUrl VirtualClassesController::address(const QString& question, const QStringList& names) const
{
    auto address = _server.toUtf8() + question.toUtf8() + '/' + _role.toUtf8() + '/'
        + QUrl::toPercentEncoding(_code, "/+=");
    for (const auto& name : names)
        address += '/' + QUrl::toPercentEncoding(name);
    const auto url = QUrl::fromEncoded(address);
    return hasUser() && http::isPrivate(url) ? url : QUrl();
}

QString VirtualClassesController::classPage() const
{
    return address("profiles/new").toString(QUrl::FullyEncoded);
}

void VirtualClassesController::ask(const QUrl& address, const Answer& answer)
{
    hear(http::get(address), _listener, [answer](QNetworkReply& reply) {
        const auto body = http::isSuccess(reply) ? reply.readAll() : QByteArray();
        answer(json::parse(QByteArrayView(body)).value_or(Value()));
    });
}

void VirtualClassesController::getAssignedResources(const Answer& answer)
{
    ask(address("current_exercises"), answer);
}

void VirtualClassesController::getUsersByResourceCode(const QString& resource, const Answer& answer)
{
    ask(address("exercises", { resource }), answer);
}

void VirtualClassesController::getUserData(const Value& pupil, const QString& resource, const Answer& answer)
{
    ask(address("results", { pupil.toText(), resource }), answer);
}

// A redirect to a notice or a sign-in page is followed by a GET, and that page comes with success.
void VirtualClassesController::postUserData(const Value& record, const std::function<void(bool)>& answer)
{
    hear(http::postJson(address("add_response_to_exercise"), json::writeUtf8(record)), _listener,
        [answer](QNetworkReply& reply) {
            answer(http::isSuccess(reply) && reply.operation() == QNetworkAccessManager::PostOperation);
        });
}

} // namespace engine
