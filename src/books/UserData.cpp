#include "books/UserData.h"

#include "runtime/values/Json.h"

#include <QDir>
#include <QSet>
#include <QUuid>

namespace books {

using runtime::Value;

namespace {

const QString Unreadable = "Vos données enregistrées sont illisibles : ";
const QString Lost
    = "Une partie de votre travail n’a pas pu être lue. Ce qui en reste a été mis de côté sur cet "
      "appareil.";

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

// As newResourceCode() makes them.
bool isCode(const QString& text)
{
    return QUuid(text).toString(QUuid::WithoutBraces).toUpper() == text;
}

} // namespace

UserData UserData::read(const QString& folder, std::chrono::milliseconds patience)
{
    UserData data(folder, patience);
    const auto lastSave = QFileInfo(folder + "/res.json").lastModified();
    if (!data.isDoneWith(saveForgottenWork(data._database, folder, patience)))
        return data;
    const auto resources = data.readFile("res.json", Value::Type::List);
    for (const auto& row : resources.items())
        data._resources.push_back(ResourceRow::read(row));
    const auto links = data.readFile("links.json", Value::Type::List);
    for (const auto& row : links.items())
        data._links.push_back(LinkRow::read(row));
    data._virtualClasses = data.readFile("v_classes.json", Value::Type::Object);
    if (data._error.isEmpty())
        data.removeDeletedFiles(resources, lastSave);
    return data;
}

// Null when the user has nothing to keep in it, and when nobody knows any longer what was there.
Value UserData::readFile(const char* name, Value::Type kind)
{
    const auto path = _folder + '/' + name;
    auto content = contentOf(path, kind);
    if (!content && restore(path))
        content = contentOf(path, kind);
    if (!content && _hasSetAside)
        _notice = Lost;
    return content.value_or(nullptr);
}

// The database has what was in a file that is damaged or gone.
bool UserData::restore(const QString& path)
{
    const bool isDamaged = QFile::exists(path);
    const auto aside = nameBeside(path);
    if (isDamaged && !setAside(path, aside))
        return false;
    if (isDoneWith(restoreUserFiles(_database, _folder, _patience)))
        return true;
    if (isDamaged)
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
        _error = Unreadable + path;
        return false;
    }
    _log << "damaged, set aside: " + aside;
    _hasSetAside = true;
    return true;
}

// The films, pictures and recordings that no resource has any longer. What is set aside may still name some,
// and what is newer than the last save may be on its way to its resource.
void UserData::removeDeletedFiles(const Value& resources, const QDateTime& lastSave)
{
    const QDir files(_folder + "/userfiles");
    if (files.isEmpty() || !QDir(_folder).entryList({ "*.damaged*" }).isEmpty())
        return;
    if (const auto saved = _folder + "/res.json"; !QFile::exists(saved)) {
        // Nobody knows whose they are. An empty file set aside keeps them from all later openings, too.
        _notice = Lost;
        if (!QFile(nameBeside(saved)).open(QIODevice::WriteOnly))
            _error = Unreadable + saved;
        return;
    }
    if (!lastSave.isValid())
        return;
    QSet<QByteArray> unnamed;
    for (const auto& folder : files.entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot | QDir::NoSymLinks)) {
        const auto name = folder.fileName();
        if (isCode(name) && folder.lastModified() < lastSave)
            unnamed.insert(name.toLatin1());
    }
    // Codes stand anywhere in the texts, also within what looks like another one.
    constexpr int FirstDash = 8, Length = 36;
    const auto text = runtime::json::writeUtf8(resources);
    for (auto dash = text.indexOf('-', FirstDash); dash >= 0; dash = text.indexOf('-', dash + 1))
        unnamed.remove(text.mid(dash - FirstDash, Length));
    for (const auto& name : unnamed)
        QDir(files.filePath(name)).removeRecursively();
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
