#include "books/UserData.h"

#include "books/UserFiles.h"
#include "runtime/values/Json.h"

#include <QFile>

namespace books {

using runtime::Value;

UserData UserData::read(const QString& folder)
{
    UserData data;
    if (const auto error = saveForgottenWork(folder + "/db", folder); !error.isEmpty()) {
        data._log << "the last changes can't be saved: " + error;
        data._error = "Votre travail ne peut pas être enregistré : l’appareil est peut-être plein.";
        return data;
    }
    const auto resources = data.readFile(folder + "/res.json", Value::Type::List);
    for (const auto& row : resources.items())
        data._resources.push_back(ResourceRow::read(row));
    const auto links = data.readFile(folder + "/links.json", Value::Type::List);
    for (const auto& row : links.items())
        data._links.push_back(LinkRow::read(row));
    data._virtualClasses = data.readFile(folder + "/v_classes.json", Value::Type::Object);
    return data;
}

// Null when there is no such file, when the user has nothing to keep in it, and when it is damaged.
Value UserData::readFile(const QString& path, Value::Type kind)
{
    QFile file(path);
    if (!file.exists())
        return nullptr;
    const auto bytes = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    const auto content = runtime::json::parse(QByteArrayView(bytes));
    if (content && (content->type() == kind || content->isNull()))
        return *content;
    setAside(path);
    return nullptr;
}

void UserData::setAside(const QString& path)
{
    int number = 1;
    while (QFile::exists(path + ".damaged" + QString::number(number)))
        ++number;
    const auto newPath = path + ".damaged" + QString::number(number);
    if (QFile::rename(path, newPath))
        _log << "damaged, set aside: " + newPath;
    else
        _error = "Vos données enregistrées sont illisibles : " + path;
}

void UserData::addTo(BookBuilder& book)
{
    for (auto& row : _resources)
        book.addUserResource(std::move(row));
    for (auto& row : _links)
        book.addUserLink(std::move(row));
    book.setVirtualClassesData(std::move(_virtualClasses));
}

} // namespace books
