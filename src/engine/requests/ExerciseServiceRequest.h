#pragma once

#include "engine/requests/Request.h"
#include "runtime/system/Http.h"

#include <QObject>

namespace engine {

// Asks the server that knows the results of a class. Names of pupils travel, so nobody may read along.
class ExerciseServiceRequest : public Request {
public:
    ~ExerciseServiceRequest() override;

protected:
    // Gets a JSON text that isn't checked. Without an answer the request ends with null.
    void askService(const QString& page, const runtime::http::Form& form, Answered then);

private:
    QNetworkReply* _reply = nullptr;
    QObject _listener; // hears the network
};

} // namespace engine
