#pragma once

#include "runtime/events/Owner.h"
#include "runtime/values/Value.h"

#include <QObject>

class QNetworkReply;

namespace engine {

// What the application asks of the server of the virtual classes. Nothing is asked over a line on which
// others could read along: names and the user's code, which opens the classes, are in every address.
class VirtualClassesController : public runtime::Owner {
public:
    using Answer = std::function<void(const runtime::Value&)>; // undefined: none came that can be read

    void setServerUrl(const QString& url) { _server = url; } // ends in "/"
    const QString& serverUrl() const { return _server; }
    void setUser(const QString& code, bool isTeacher);
    bool hasUser() const { return !_code.isEmpty(); }

    QString classPage() const; // empty: it can't be reached safely

    void getAssignedResources(const Answer& answer); // to the pupil: [{ code }]
    void getUsersByResourceCode(const QString& resource, const Answer& answer); // { students, classrooms }
    // What a pupil has made of it: { annotations, userData }; null: nothing yet.
    void getUserData(const runtime::Value& pupil, const QString& resource, const Answer& answer);
    // { resource_id, mark, result }. Answers whether the server has it.
    void postUserData(const runtime::Value& record, const std::function<void(bool)>& answer);

private:
    QUrl address(const QString& question, const QStringList& names = {}) const;
    void ask(const QUrl& address, const Answer& answer);

    QString _server;
    QString _role;
    QString _code;
    QObject _listener; // hears the answers
};

} // namespace engine
