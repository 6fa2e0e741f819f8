/*
 * Answers the requests of the class page and of the application from lists in memory. answer()
 * finds the route and the account that an address names and hands both, with the rest of the
 * address and the body, to one of the methods below. Those share the exercises: give() adds one,
 * takeResult() stores a pupil's work in it, and the others read them. Results are kept by the
 * pupil's number, the same one that list() and pupilsOf() send out as "id".
 */
#include "service/ClassServer.h"

#include "service/ClassPage.h"

namespace service {

namespace {

constexpr auto ClassName = "5e B";
constexpr std::array Classmates{ "Adam", "Chloé", "Inès", "Léo", "Maya" };

bool isPupil(const Account& account)
{
    return account.role == Account::Pupil;
}

Response json(const QJsonArray& list)
{
    return Response::json(QJsonDocument(list));
}

Response json(const QJsonObject& object)
{
    return Response::json(QJsonDocument(object));
}

} // namespace

ClassServer::ClassServer(const std::vector<Account>& accounts)
    : _accounts(accounts)
{
    for (const auto& account : accounts) {
        if (isPupil(account))
            _pupils.push_back(
                { account.number(), account.firstName.isEmpty() ? account.login : account.firstName });
    }
    // The current size of the list makes the numbers differ: after one pupil with an account, the
    // classmates are "classmate-1" to "classmate-5".
    for (const auto* name : Classmates)
        _pupils.push_back({ QString("classmate-%1").arg(_pupils.size()), name });
}

// ".../question/role/code of the user/names". A code may hold "/" itself.
Response ClassServer::answer(const Request& request)
{
    struct Route {
        QByteArray question;
        QByteArray role;
        Response (ClassServer::*answer)(const Question&);
    };
    static const std::vector<Route> routes{
        { "profiles/new", "pupil", &ClassServer::page },
        { "profiles/new", "teacher", &ClassServer::page },
        { "list", "pupil", &ClassServer::list },
        { "list", "teacher", &ClassServer::list },
        { "give", "teacher", &ClassServer::give },
        { "current_exercises", "pupil", &ClassServer::currentExercises },
        { "exercises", "teacher", &ClassServer::pupilsOf },
        { "results", "teacher", &ClassServer::resultOf },
        { "add_response_to_exercise", "pupil", &ClassServer::takeResult },
    };
    // The added slash lets an address that ends with the code match as well, since each start
    // below ends with one.
    const auto path = QByteArray::fromPercentEncoding(request.path) + '/';
    for (const auto& route : routes) {
        // Compares with the whole code of each account instead of splitting the address, as a
        // slash within a code would shift the parts. What remains is split into names: "12345/abc"
        // becomes "12345" and "abc".
        for (const auto& account : _accounts) {
            const auto start
                = Path + route.question + '/' + route.role + '/' + account.classCode().toUtf8() + '/';
            // Without the first test, an administrator's empty code would take part in the
            // comparison like any other.
            const bool isUser = !account.classCode().isEmpty() && isPupil(account) == (route.role == "pupil");
            if (isUser && path.startsWith(start))
                return (this->*route.answer)({ &account,
                    QString::fromUtf8(path.mid(start.size())).split('/', Qt::SkipEmptyParts), request.body });
        }
    }
    return Response::ofStatus(404);
}

// The pointer leads into the vector and is valid only until an exercise is added.
ClassServer::Exercise* ClassServer::find(const QString& code)
{
    const auto found = std::find_if(_exercises.begin(), _exercises.end(),
        [&](const Exercise& exercise) { return exercise.code == code; });
    return found == _exercises.end() ? nullptr : &*found;
}

void ClassServer::give(const QString& code, const QString& title)
{
    // Giving an exercise again changes nothing: its first title and the results so far stay.
    if (!find(code))
        _exercises.push_back({ code, title, {} });
}

// ---- What the page asks

Response ClassServer::page(const Question& question)
{
    auto text = QByteArray(ClassPage);
    text.replace("CALL_ADDRESS", CallAddress);
    // The same words as the roles in the routes, because the page builds its next addresses from
    // them.
    text.replace(
        "USER", (isPupil(*question.user) ? "pupil/" : "teacher/") + question.user->classCode().toUtf8());
    return { .type = "text/html; charset=utf-8", .body = text };
}

// Pupils see their own work, teachers that of everybody.
Response ClassServer::list(const Question& question)
{
    QJsonArray exercises;
    for (const auto& exercise : _exercises) {
        QJsonArray pupils;
        for (const auto& [number, name] : _pupils) {
            // A pupil's list thus has a single entry for each exercise, from which the page tells
            // whether it is done.
            if (!isPupil(*question.user) || number == question.user->number())
                pupils << QJsonObject{ { "id", number }, { "name", name },
                    { "isDone", exercise.results.contains(number) } };
        }
        exercises << QJsonObject{ { "code", exercise.code }, { "title", exercise.title },
            { "pupils", pupils } };
    }
    return json(exercises);
}

Response ClassServer::give(const Question& question)
{
    const auto exercise = QJsonDocument::fromJson(question.body).object();
    give(exercise["id"].toString(), exercise["title"].toString());
    return Response::ofStatus(200);
}

// ---- What the application asks

Response ClassServer::currentExercises(const Question&)
{
    QJsonArray codes;
    for (const auto& exercise : _exercises)
        codes << QJsonObject{ { "code", exercise.code } };
    return json(codes);
}

Response ClassServer::pupilsOf(const Question& question)
{
    QJsonArray pupils;
    for (const auto& [number, name] : _pupils)
        pupils << QJsonObject{ { "id", number }, { "first_name", name } };
    QJsonArray classes;
    // An exercise that wasn't given yields no class at all. The id 1 is the one the page sends as
    // "classroom_id".
    if (find(question.names.value(0)))
        classes << QJsonObject{ { "id", 1 }, { "name", ClassName }, { "users", pupils } };
    return json(QJsonObject{ { "students", QJsonArray() }, { "classrooms", classes } });
}

Response ClassServer::resultOf(const Question& question)
{
    // The pupil comes first in the address, then the exercise. A missing name is read as empty,
    // not as an error.
    const auto* exercise = find(question.names.value(1));
    const auto pupil = question.names.value(0);
    if (exercise && exercise->results.contains(pupil))
        return json(exercise->results[pupil]);
    // Written by hand, because a QJsonDocument holds only an array or an object.
    return { .type = "application/json", .body = "null" };
}

Response ClassServer::takeResult(const Question& question)
{
    const auto record = QJsonDocument::fromJson(question.body).object();
    auto* exercise = find(record["resource_id"].toString());
    if (!exercise)
        return Response::ofStatus(404);
    // Filed under the pupil of the address, whatever the body says. Handing in again replaces the
    // earlier result, and even an empty one counts as done.
    exercise->results[question.user->number()] = record["result"].toObject();
    return Response::ofStatus(200);
}

} // namespace service
