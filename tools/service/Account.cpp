/*
 * Turns accounts into the forms the services need: a code for the virtual classes, a JSON record,
 * and lists built in or read from a file.
 */
#include "service/Account.h"

namespace service {

QString Account::classCode() const
{
    // Administrators get an empty code, by which ClassServer::answer() passes them over.
    const auto name = role == Pupil ? number() : role == Administrator ? QString() : email;
    return QString::fromLatin1(name.toUtf8().toBase64());
}

QJsonObject Account::record() const
{
    return {
        { "UIDUser", uid() },
        { "IDUSER", number() },
        { "DatasUser",
            QJsonObject{ { "RoleNumberUtilisateur", QString::number(role) }, { "email", email } } },
    };
}

std::vector<Account> sampleAccounts()
{
    return {
        { "eleve", "tessaro", Account::Pupil, "eleve@college.example", "Zoé" },
        { "professeur", "tessaro", 3, "professeur@college.example" },
        { "appareils", "tessaro", Account::Administrator, "appareils@college.example" },
    };
}

std::optional<std::vector<Account>> readAccounts(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return std::nullopt;
    // Text that isn't JSON gives a null document, which fails the test for an array just as an
    // object does. An empty array is a valid, empty list.
    const auto document = QJsonDocument::fromJson(file.readAll());
    if (!document.isArray())
        return std::nullopt;

    std::vector<Account> accounts;
    for (const QJsonValue account : document.array()) {
        // A role that is missing or not a number makes a pupil; missing texts become empty.
        accounts.push_back({ account["login"].toString(), account["password"].toString(),
            account["role"].toInt(Account::Pupil), account["email"].toString(),
            account["firstName"].toString() });
    }
    return accounts;
}

} // namespace service
