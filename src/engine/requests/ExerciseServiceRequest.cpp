/*
 * Posts a form to a page of the exercise service and hands on the unquoted result field. The
 * request ends with null if the address isn't private, the post fails or the field is empty.
 */
#include "engine/requests/ExerciseServiceRequest.h"

#include "engine/requests/Unquoted.h"
#include "runtime/system/Settings.h"

#include <QNetworkReply>

namespace engine {

namespace http = runtime::http;

ExerciseServiceRequest::~ExerciseServiceRequest()
{
    // The finished handler captures this, so it mustn't run once the request is gone.
    if (_reply)
        http::drop(_reply, _listener);
}

void ExerciseServiceRequest::askService(const QString& page, const http::Form& form, Answered then)
{
    const QUrl address(runtime::serverSetting("TESSARO_EXERCISES_URL", {}) + "/uzo/exercise_service/" + page);
    if (!http::isPrivate(address))
        return finish(nullptr);

    _reply = http::post(address, form);
    QObject::connect(_reply, &QNetworkReply::finished, &_listener, [this, then = std::move(then)] {
        const auto answer = http::isSuccess(*_reply) ? _reply->readAll() : QByteArray();
        const auto result = http::formValue(answer, "result");
        result.isEmpty() ? finish(nullptr) : then(unquoted(result));
    });
}

} // namespace engine
