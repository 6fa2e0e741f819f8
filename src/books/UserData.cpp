#include "books/UserData.h"

#include "runtime/values/Json.h"

#include <QFile>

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

// A name for a file that is set aside.
QString nameBeside(const QString& path)
{
    int number = 1;
    while (QFile::exists(path + ".damaged" + QString::number(number)))
        ++number;
    return path + ".damaged" + QString::number(number);
}

} // namespace

UserData UserData::read(const QString& folder, std::chrono::milliseconds patience)
{
    UserData data(folder, patience);
    if (!data.isDoneWith(saveForgottenWork(data._database, folder, patience)))
        return data;
    const auto resources = data.readFile("res.json", Value::Type::List);
    for (const auto& row : resources.items())
        data._resources.push_back(ResourceRow::read(row));
    const auto links = data.readFile("links.json", Value::Type::List);
    for (const auto& row : links.items())
        data._links.push_back(LinkRow::read(row));
    data._virtualClasses = data.readFile("v_classes.json", Value::Type::Object);
    return data;
}

// Null when there is no such file, and when the user has nothing to keep in it.
Value UserData::readFile(const char* name, Value::Type kind)
{
    const auto path = _folder + '/' + name;
    if (!QFile::exists(path))
        return nullptr;
    auto content = contentOf(path, kind);
    if (!content && replace(path))
        content = contentOf(path, kind);
    return content.value_or(nullptr);
}

// Sets a damaged file aside. The database has what was in it.
bool UserData::replace(const QString& path)
{
    const auto aside = nameBeside(path);
    if (!setAside(path, aside))
        return false;
    if (isDoneWith(restoreUserFiles(_database, _folder, _patience)))
        return true;
    QFile::rename(aside, path); // for the next try
    return false;
}

// Whether the next book may take the place of the last reader's database.
bool UserData::isDoneWith(const std::optional<Unsaved>& unsaved)
{
    if (!unsaved)
        return true;
    _log << "the user's work can't be saved: " + unsaved->reason;
    if (unsaved->fault == Database::Fault::Damaged) {
        const auto aside = nameBeside(_database);
        QFile::rename(_database + "-journal", aside + "-journal"); // a part of it, when there is one
        return setAside(_database, aside);
    }
    _error = unsaved->fault == Database::Fault::Busy
        ? "Un autre programme se sert de votre travail enregistré. Fermez-le, puis rouvrez le livre."
        : "Votre travail ne peut pas être enregistré : l’appareil est peut-être plein.";
    return false;
}

bool UserData::setAside(const QString& path, const QString& aside)
{
    if (!QFile::rename(path, aside)) {
        _error = "Vos données enregistrées sont illisibles : " + path;
        return false;
    }
    _log << "damaged, set aside: " + aside;
    return true;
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
