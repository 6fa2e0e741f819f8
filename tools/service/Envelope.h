#pragma once

#include <QtCore>

namespace service {

// The form of every answer of the web service.
inline QJsonDocument envelope(const QJsonArray& result, bool error = false)
{
    const QJsonObject members{ { "Error", error ? "true" : "false" }, { "Result", result } };
    return QJsonDocument(QJsonObject{ { "WebServiceReturn", members } });
}

inline QJsonDocument refusal(const QString& message)
{
    return envelope({ QJsonObject{ { "Message", message } } }, true);
}

} // namespace service
