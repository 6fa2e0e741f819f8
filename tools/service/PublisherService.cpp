/*
 * Answers the requests of all the imitated servers from one address, told apart by the start of
 * the path. Each request reaches answer() on a client's thread; there it is recorded, checked
 * against the faults, and passed to the class server or to a handler from the route table. One
 * mutex guards products, exercises, classes and recorded requests, and the handlers run while
 * answer() holds it, so they must not lock it again. Requests to "/faults" change the faults
 * themselves and stay outside all this.
 */
#include "service/PublisherService.h"

#include "service/Envelope.h"

namespace service {

namespace {

// The entry for which `matches` holds, or null.
template <typename Entries, typename Matches>
auto find(const Entries& entries, Matches matches)
{
    // The pointer leads into the container itself, so it is good only while the entries stay as
    // they are; the handlers use it under the lock.
    const auto found = std::find_if(entries.begin(), entries.end(), matches);
    return found == entries.end() ? nullptr : &*found;
}

// The exercise services answer in the form encoding, their JSON in quotes.
Response exerciseResult(const QJsonValue& result)
{
    // Without a result the answer is a bare "result=". Otherwise the quotes are encoded along with
    // the JSON: {"a":1} becomes result=%22%7B%22a%22%3A1%7D%22.
    QByteArray text;
    if (!result.isUndefined())
        text = '"' + QJsonDocument::fromVariant(result.toVariant()).toJson(QJsonDocument::Compact) + '"';
    return { .type = "application/x-www-form-urlencoded", .body = "result=" + text.toPercentEncoding() };
}

} // namespace

// The classes are built from the member, because the parameter has been moved from by then; this
// needs _accounts to be declared before _classes. The handler keeps a pointer to this object, but
// isn't called before start().
PublisherService::PublisherService(std::vector<Product> products, std::vector<Account> accounts)
    : _products(std::move(products))
    , _accounts(std::move(accounts))
    , _classes(_accounts)
    , _server([this](const Request& request) { return answer(request); })
{
}

QString PublisherService::address() const
{
    return QString("http://127.0.0.1:%1").arg(port());
}

// To be asked after start(), when the port is known. One address can serve for several servers
// because their paths differ.
QHash<QString, QString> PublisherService::settings() const
{
    return {
        { "TESSARO_SERVICE_URL", address() },
        { "TESSARO_COVERS_URL", address() },
        { "TESSARO_CATALOGUE_URL", address() },
        { "TESSARO_EXERCISES_URL", address() },
        { "TESSARO_CLASSES_URL", address() },
        { "TESSARO_CALL_URL", ClassServer::CallAddress },
        { "TESSARO_PROBE_URL", address() + "/" },
    };
}

void PublisherService::setProducts(std::vector<Product> products)
{
    // Waits for a request that is being answered, so no handler sees the list change under its
    // pointers.
    const std::lock_guard lock(_mutex);
    _products = std::move(products);
}

void PublisherService::setExercises(const QJsonObject& exercises)
{
    const std::lock_guard lock(_mutex);
    _exercises = exercises;
}

void PublisherService::giveExercises(const QJsonArray& exercises)
{
    const std::lock_guard lock(_mutex);
    for (const QJsonValue exercise : exercises)
        _classes.give(exercise["id"].toString(), exercise["title"].toString());
}

// Gives copies, since the clients' threads may add to the record as soon as the lock is gone.
// Requests that a fault spoiled are among them, those to "/faults" are not.
std::vector<Request> PublisherService::requests(const QByteArray& path) const
{
    const std::lock_guard lock(_mutex);
    std::vector<Request> matching;
    std::copy_if(_requests.begin(), _requests.end(), std::back_inserter(matching),
        [&](const Request& request) { return request.path.startsWith(path); });
    return matching;
}

HttpServer::Answer PublisherService::answer(const Request& request)
{
    // Comes before the faults are consulted, so that even a fault for all paths can be lifted
    // again. The lock isn't needed, as Faults has its own.
    if (request.path == "/faults")
        return { changeFaults(request), {} };

    const std::lock_guard lock(_mutex);
    _requests.push_back(request);
    // What fails hasn't happened: nobody's work counts as handed in.
    const auto fault = _faults.take(request.path);
    // With a replacement no handler runs at all. Other faults, such as a delay or a cut, go along
    // with the real answer.
    if (fault.instead)
        return { {}, fault };
    return { request.path.startsWith(ClassServer::Path) ? _classes.answer(request) : route(request), fault };
}

Response PublisherService::route(const Request& request) const
{
    struct Route {
        QByteArray path;
        Response (PublisherService::*answer)(const Request&) const;
    };
    // The first entry that fits wins, so "/plax.php" has to stand after the two longer paths that
    // begin with it.
    static const std::vector<Route> routes{
        { "/plax.php/UserAuthentification/", &PublisherService::authentication },
        { "/plax.php/UserGetProducts/", &PublisherService::productList },
        { "/plax.php", &PublisherService::reachable },
        { "/media/imgArticle/", &PublisherService::cover },
        { "/packages/", &PublisherService::package },
        { "/zarn/datas/secondaire/resglobal/", &PublisherService::teacherResources },
        { "/uzo/exercise_service/stat_exe.php", &PublisherService::classReport },
        { "/uzo/exercise_service/leggi_exe.php", &PublisherService::pupilAnswers },
    };
    // Compared as a whole: as an entry in the table, "/" would fit every path and nothing would
    // give 404.
    if (request.path == "/")
        return reachable(request);
    const auto* route = find(routes, [&](const Route& route) { return request.path.startsWith(route.path); });
    return route ? (this->*route->answer)(request) : Response::ofStatus(404);
}

Response PublisherService::changeFaults(const Request& request)
{
    if (request.method == "DELETE") {
        _faults.clear();
        return Response::ofStatus(200);
    }
    // A body that is no JSON object becomes an empty one, which has no path and is therefore
    // answered with 400.
    const auto understood = _faults.set(QJsonDocument::fromJson(request.body).object());
    return Response::ofStatus(understood ? 200 : 400);
}

Response PublisherService::reachable(const Request&) const
{
    return Response::ofStatus(200);
}

// .../UserAuthentification/login/password/access list/
Response PublisherService::authentication(const Request& request) const
{
    // Segments 0 and 1 are the script and the function, so the login is number 2. value() gives an
    // empty string for a segment that is missing.
    const auto segments = request.segments();
    const auto* account = find(_accounts, [&](const Account& account) {
        return account.login == segments.value(2) && account.password == segments.value(3)
            && account.accessList() == segments.value(4);
    });
    // A refusal has status 200 too; only the "Error" member of the envelope tells it from a
    // success.
    return Response::json(account ? envelope({ account->record() }) : refusal("Identifiants inconnus"));
}

// .../UserGetProducts/identifier of the user/
Response PublisherService::productList(const Request& request) const
{
    const auto uid = request.segments().value(2);
    if (!find(_accounts, [&](const Account& account) { return account.uid() == uid; }))
        return Response::json(refusal("Utilisateur inconnu"));

    // The user only has to be known: the list is the same for every account.
    QJsonArray records;
    for (const auto& product : _products)
        records << product.record(address());
    return Response::json(envelope(records));
}

Response PublisherService::package(const Request& request) const
{
    // There is at least one segment, as the route's own prefix has some. A path that ends in a
    // slash gives an empty name, which fits no product.
    const auto name = request.segments().last();
    const auto* product
        = find(_products, [&](const Product& product) { return product.packageName() == name; });
    return product ? Response::ofFile(product->package, "application/octet-stream") : Response::ofStatus(404);
}

Response PublisherService::cover(const Request& request) const
{
    const auto name = request.segments().last();
    const auto* product
        = find(_products, [&](const Product& product) { return product.coverName() == name; });
    if (!product)
        return Response::ofStatus(404);
    // A file goes before the bytes, which the invented products have instead.
    if (!product->cover.isEmpty())
        return Response::ofFile(product->cover, "image/jpeg");
    return { .type = "image/jpeg", .body = product->coverBytes };
}

// .../CODE-resglobal.txt: the names, separated by commas.
Response PublisherService::teacherResources(const Request& request) const
{
    const auto name = request.segments().last();
    const auto* product = find(_products, [&](const Product& product) {
        // Without the first test, a product that has no code would answer to "-resglobal.txt".
        return !product.code.isEmpty() && name == product.code + "-resglobal.txt";
    });
    if (!product)
        return Response::ofStatus(404);
    // Every name ends in a comma and a line break, the last one too: two names give "a,\nb,\n".
    return { .body = product->teacherResources.join(",\n").toUtf8() + ",\n" };
}

Response PublisherService::classReport(const Request& request) const
{
    // An exercise without a report gives an undefined value and so the empty result.
    return exerciseResult(exercise(request.form().value("cod")).value("report"));
}

Response PublisherService::pupilAnswers(const Request& request) const
{
    const auto form = request.form();
    for (const QJsonValue pupil : exercise(form.value("cod")).value("answers").toArray()) {
        // First name and surname must both agree; of several pupils with the same names the first
        // one counts.
        if (pupil["nome"].toString() == form.value("nome")
            && pupil["cognome"].toString() == form.value("cognome"))
            return exerciseResult(pupil["activities"]);
    }
    return exerciseResult(QJsonValue::Undefined);
}

QJsonObject PublisherService::exercise(const QString& code) const
{
    // The entry "*" stands for every exercise without one of its own; if it is missing too, the
    // object is empty.
    const auto own = _exercises.find(code);
    return (own != _exercises.end() ? *own : _exercises["*"]).toObject();
}

} // namespace service
