/*
 * Reads the type tables, the package's XML files and the user's data, and turns them into rows
 * through one BookBuilder. run() stops early, with an error and no rows, when a type table or the
 * folder list can't be used. Past that point a bad XML file only costs its own part and a line in
 * the log. Reading is spread over threads, but the rows are added on the calling thread alone.
 */
#include "books/BookImport.h"

#include "books/LinkList.h"
#include "books/NavigationImport.h"
#include "books/ResourceImport.h"
#include "books/UserData.h"
#include "books/XmlText.h"
#include "runtime/system/Files.h"
#include "runtime/values/Json.h"
#include "runtime/values/Xml.h"

#include <QFile>

#include <future>

namespace books {

using runtime::Value;
using runtime::XmlNode;

namespace {

template <class Row>
std::vector<Row> readTable(const QString& path)
{
    QFile file(path);
    const auto bytes = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
    // A file that can't be opened or parsed counts as null. run() then takes an empty table as a
    // missing file.
    const auto table = runtime::json::parse(QByteArrayView(bytes)).value_or(nullptr);
    std::vector<Row> rows;
    for (const auto& row : table.items())
        rows.push_back(Row::read(row));
    return rows;
}

// The text of a path of elements; empty when one of them is missing.
QString textAt(XmlNode::Ptr node, std::initializer_list<QStringView> names)
{
    // Once a child is missing, the node stays null for the remaining names. The names "page" and
    // "directory" lead to the text of the directory element inside page.
    for (const auto name : names)
        node = node ? node->child(name) : nullptr;
    return node ? node->text().trimmed() : QString();
}

Value specialChars(const XmlNode& root)
{
    const auto element = root.child(u"special_chars");
    // Null stands for a book without the element; an element without sets gives an empty list.
    if (!element)
        return nullptr;
    auto sets = Value::list();
    for (const auto& set : element->elements(u"set"))
        sets.append(set);
    return sets;
}

QByteArray xmlFile(const PackageFiles& package, const char* name)
{
    return package.get(QLatin1String("XML/") + QLatin1String(name), PackageXml::LargestFile)
        .value_or(QByteArray());
}

template <class Read>
auto startReading(Read read)
{
    // The async policy forces a thread of its own; the default one may put the work off until
    // get() is called.
    return std::async(std::launch::async, std::move(read));
}

// Answers the code that the file holds, or an empty text when there is no whole one.
QString codeIn(const QString& file)
{
    constexpr int Length = 32;
    QFile known(file);
    const auto code = known.open(QIODevice::ReadOnly) ? known.read(Length) : QByteArray();
    // fromHex() skips what isn't a hex digit and toHex() writes small letters, so only 32 digits
    // in small letters come back unchanged. A code with a capital "A" or a space in it is refused.
    // What follows the first 32 bytes isn't read.
    const bool isWhole = code.size() == Length && QByteArray::fromHex(code).toHex() == code;
    return isWhole ? QString::fromLatin1(code) : QString();
}

void addNavigation(BookBuilder& book, const QByteArray& xml, const XmlNode::Ptr& folders,
    const QString& codeFile, BookImport::Result& result)
{
    const auto knownCode = codeIn(codeFile);
    NavigationImport navigation(book,
        { "zarn:/" + textAt(folders, { u"page", u"directory" }),
            textAt(folders, { u"page_preview", u"directory" }) },
        knownCode);
    // The code is written only after nav.xml was read, and only if the file held no whole one, so
    // a known code is never replaced.
    if (!navigation.run(xml))
        result.log << "error getting nav.xml";
    else if (knownCode.isEmpty())
        runtime::writeFile(codeFile, navigation.bookCode().toLatin1());
    result.printable = navigation.isPrintable();
}

void addResources(
    BookBuilder& book, const std::optional<std::deque<ResourceItem>>& items, BookImport::Result& result)
{
    if (!items) {
        result.log << "error getting res.xml";
        return;
    }
    ResourceImport resources(book);
    for (const auto& item : *items) {
        resources.add(item);
        // The file is noted under the item's own id, not under one that the builder gives.
        result.resourceFiles.emplace_back(item.id, item.resource_file);
    }
}

void addLinks(BookBuilder& book, const std::optional<LinkList>& links, BookImport::Result& result)
{
    // addTo() answers a number, and the log gets the same line that many times.
    if (links)
        result.log << QStringList(links->addTo(book), "res || tgt NULL");
    else
        result.log << "error getting links.xml";
}

void addUserData(BookBuilder& book, UserData data, BookImport::Result& result)
{
    data.addTo(book);
    result.log << data.log();
    result.error = data.error();
    result.notice = data.notice();
}

} // namespace

BookImport::Result BookImport::run() const
{
    Result result;
    auto learningTypes = readTable<LearningTypeRow>(resourcesFolder + "/learning_types.json");
    auto resourceTypes = readTable<ResourceTypeRow>(resourcesFolder + "/resource_types.json");
    // A package without this file gets an empty element, which leaves the folders empty. Null thus
    // means that the file is there but can't be parsed, and that is an error.
    const auto folders = package->contains("XML/lim.xml")
        ? XmlNode::parse(QString::fromUtf8(xmlFile(*package, "lim.xml")))
        : XmlNode::element("lim");
    if (learningTypes.empty() || resourceTypes.empty())
        result.error = "Des fichiers de l’application manquent.";
    if (!folders) {
        result.log << "error getting lim.xml";
        result.error = "Le fichier du livre est endommagé.";
    }
    if (!result.error.isEmpty())
        return result;

    BookBuilder book(std::move(learningTypes), std::move(resourceTypes));
    result.log << QString("max res_id: %1 asset_id: %2").arg(book.lastResourceId()).arg(book.lastAssetId());
    result.special_chars = specialChars(*folders);

    // The large files are read side by side, while the rows are made in their order.
    auto resources = startReading([this] { return ResourceItem::readAll(xmlFile(*package, "res.xml")); });
    auto links = startReading([this] { return LinkList::read(xmlFile(*package, "links.xml")); });
    auto userData = startReading([this] { return UserData::read(userDataFolder); });
    // The order of these calls decides the ids. The user's data comes last: its resources keep
    // their ids only above those given so far, and its links find only codes that are already
    // known. Each get() waits for its reader. Should one of them throw, the futures still wait for
    // their threads on the way out, so `this` outlives the readers.
    addNavigation(book, xmlFile(*package, "nav.xml"), folders, codeFile, result);
    addResources(book, resources.get(), result);
    addLinks(book, links.get(), result);
    addUserData(book, userData.get(), result);
    result.rows = book.take();
    return result;
}

} // namespace books
