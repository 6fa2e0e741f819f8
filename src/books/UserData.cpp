#include "books/UserData.h"

#include "books/UserFiles.h"
#include "runtime/values/Json.h"

#include <QFileInfo>

namespace books {

using runtime::Value;

namespace {

// None when the file is damaged. A null is an empty one.
std::optional<Value> contentOf(const QString& path, Value::Type kind)
{
    QFile file(path);
    const auto bytes = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    auto content = runtime::json::parse(QByteArrayView(bytes));
    return content && (content->type() == kind || content->isNull()) ? content : std::nullopt;
}

} // namespace

UserData UserData::read(const QString& folder)
{
    UserData data;
    if (const auto error = saveForgottenWork(folder + "/db", folder); !error.isEmpty()) {
        data.stayClosed(error);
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

// Null when there is no such file, and when the user has nothing to keep in it.
Value UserData::readFile(const QString& path, Value::Type kind)
{
    if (!QFile::exists(path))
        return nullptr;
    auto content = contentOf(path, kind);
    if (!content && replace(path))
        content = contentOf(path, kind);
    return content.value_or(nullptr);
}

// Sets a damaged file aside. The database of the last reader has what was in it, until the next book takes
// its place.
bool UserData::replace(const QString& path)
{
    int number = 1;
    while (QFile::exists(path + ".damaged" + QString::number(number)))
        ++number;
    const auto aside = path + ".damaged" + QString::number(number);
    if (!QFile::rename(path, aside)) {
        _error = "Vos données enregistrées sont illisibles : " + path;
        return false;
    }
    const auto folder = QFileInfo(path).path();
    if (const auto error = restoreUserFiles(folder + "/db", folder); !error.isEmpty()) {
        QFile::rename(aside, path); // for the next try
        stayClosed(error);
        return false;
    }
    _log << "damaged, set aside: " + aside;
    return true;
}

void UserData::stayClosed(const QString& reason)
{
    _log << "the user's work can't be saved: " + reason;
    _error = "Votre travail ne peut pas être enregistré : l’appareil est peut-être plein.";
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
