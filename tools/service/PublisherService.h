#pragma once

#include "service/ClassServer.h"
#include "service/HttpServer.h"
#include "service/Product.h"

namespace service {

// Stands in for all servers that the application talks to: the web service with accounts and product
// lists, covers, packages, the catalogue, the exercise services, the virtual classes, and what is probed to
// see whether there is a network. README.md lists the addresses.
class PublisherService {
public:
    explicit PublisherService(
        std::vector<Product> products, std::vector<Account> accounts = sampleAccounts());

    // A port that was used before brings back the same addresses, as a network does that was gone.
    bool start(quint16 port = 0) { return _server.start(port); }
    void stop() { _server.stop(); }

    quint16 port() const { return _server.port(); }
    QString address() const; // "http://127.0.0.1:40123"

    // The application's settings that lead to this service.
    QHash<QString, QString> settings() const;

    Faults& faults() { return _faults; }

    void setProducts(std::vector<Product> products);

    // The class results by exercise, in the form of README.md.
    void setExercises(const QJsonObject& exercises);

    // Exercises that the class has from the start, in the form of README.md.
    void giveExercises(const QJsonArray& exercises);

    // What was asked so far for paths that begin like this.
    std::vector<Request> requests(const QByteArray& path = "/") const;

private:
    HttpServer::Answer answer(const Request&);
    Response route(const Request&) const;
    Response changeFaults(const Request&);

    Response reachable(const Request&) const;
    Response authentication(const Request&) const;
    Response productList(const Request&) const;
    Response package(const Request&) const;
    Response cover(const Request&) const;
    Response teacherResources(const Request&) const;
    Response classReport(const Request&) const;
    Response pupilAnswers(const Request&) const;

    QJsonObject exercise(const QString& code) const;

    mutable std::mutex _mutex; // for the five below; the clients' threads read them
    std::vector<Product> _products;
    std::vector<Account> _accounts;
    QJsonObject _exercises;
    ClassServer _classes;
    std::vector<Request> _requests;

    Faults _faults;
    HttpServer _server; // last: its threads end before the rest goes
};

} // namespace service
