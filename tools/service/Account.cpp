#include "service/Account.h"

namespace service {

QJsonObject Account::record() const
{
    return {
        { "UIDUser", uid() },
        { "IDUSER", QString::number(qChecksum(uid().toUtf8())) },
        { "DatasUser",
            QJsonObject{ { "RoleNumberUtilisateur", QString::number(role) }, { "email", email } } },
    };
}

std::vector<Account> sampleAccounts()
{
    return {
        { "eleve", "tessaro", Account::Pupil, "eleve@college.example" },
        { "professeur", "tessaro", 3, "professeur@college.example" },
        { "appareils", "tessaro", Account::Administrator, "appareils@college.example" },
    };
}

std::optional<std::vector<Account>> readAccounts(const QString& path)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return std::nullopt;
    const auto document = QJsonDocument::fromJson(file.readAll());
    if (!document.isArray())
        return std::nullopt;

    std::vector<Account> accounts;
    for (const QJsonValue account : document.array()) {
        accounts.push_back({ account["login"].toString(), account["password"].toString(),
            account["role"].toInt(Account::Pupil), account["email"].toString() });
    }
    return accounts;
}

} // namespace service
