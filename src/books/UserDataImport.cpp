/*
 * Feeds the user's saved resources, links and virtual classes into a book that is being built. A
 * JSON file is parsed whole and its outermost type checked before any of it reaches the book. One
 * that fails is renamed, and the import goes on with the next. One reader object gathers the new
 * names and the error until all three are done.
 */
#include "books/UserDataImport.h"

#include "runtime/values/Json.h"

#include <QDir>
#include <QFile>

namespace books {

using runtime::Value;

namespace {

class SavedFiles {
public:
    explicit SavedFiles(const QString& folder)
        : _folder(folder)
    {
    }

    // Null when there is no such file, when nothing is in it, and when it is damaged.
    Value read(const QString& name, Value::Type kind)
    {
        QFile file(_folder.filePath(name));
        if (!file.exists())
            return nullptr;
        const auto content = file.open(QIODevice::ReadOnly)
            ? runtime::json::parse(QByteArrayView(file.readAll()))
            : std::nullopt;
        file.close();
        // Null is right for either kind: saveUserFiles() writes it when there are no rows.
        if (content && (content->type() == kind || content->isNull()))
            return *content;
        setAside(file);
        return nullptr;
    }

    QStringList damaged;
    QString error;

private:
    void setAside(QFile& file)
    {
        // Kept from before the rename, after which fileName() answers the new name. The new one
        // goes into the list: with res.json.damaged1 already there, res.json.damaged2.
        const auto name = file.fileName();
        int number = 1;
        while (QFile::exists(name + ".damaged" + QString::number(number)))
            ++number;
        if (file.rename(name + ".damaged" + QString::number(number)))
            damaged.append(file.fileName());
        else
            error = "Vos données enregistrées sont illisibles : " + name;
    }

    QDir _folder;
};

} // namespace

QStringList importUserData(BookBuilder& book, const QString& folder, QString& error)
{
    SavedFiles files(folder);
    const auto resources = files.read("res.json", Value::Type::List);
    for (const auto& row : resources.items())
        book.addUserResource(ResourceRow::read(row));
    const auto links = files.read("links.json", Value::Type::List);
    for (const auto& row : links.items())
        book.addUserLink(LinkRow::read(row));
    book.setVirtualClassesData(files.read("v_classes.json", Value::Type::Object));
    error = files.error;
    return files.damaged;
}

} // namespace books
