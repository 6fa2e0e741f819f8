#pragma once

#include "service/Account.h"
#include "service/HttpMessage.h"

namespace service {

// The server of the virtual classes, with one class and its page. Teachers give exercises, pupils hand them
// in, and all of it is forgotten with the server.
class ClassServer {
public:
    static constexpr auto Path = "/virtual_class/";
    // A page calls the application by going there. Nothing is ever fetched.
    static constexpr auto CallAddress = "http://call.tessaro.example/";

    explicit ClassServer(const std::vector<Account>& accounts);

    void give(const QString& code, const QString& title); // an exercise, to the class
    Response answer(const Request& request);

private:
    struct Exercise {
        QString code;
        QString title;
        QHash<QString, QJsonObject> results; // by the numbers of the pupils
    };
    struct Pupil {
        QString number;
        QString name;
    };
    // Who asks, and what comes after the names in the address.
    struct Question {
        const Account* user;
        QStringList names;
        QByteArray body;
    };

    Exercise* find(const QString& code);

    Response page(const Question&);
    Response list(const Question&);
    Response give(const Question&);
    Response currentExercises(const Question&);
    Response pupilsOf(const Question&);
    Response resultOf(const Question&);
    Response takeResult(const Question&);

    std::vector<Account> _accounts;
    std::vector<Pupil> _pupils; // also some who never sign in
    std::vector<Exercise> _exercises;
};

} // namespace service
