/*
 * Reads the navigation file into a flat list of entries and then adds a row for each to the book,
 * with its links and assets. The first entry is the root and becomes the book; the others name
 * their parent by its place in the list. A parent stands before its children, so its row id is
 * known when they are added. The walk in reading order also numbers the pages, and a section takes
 * the number reached so far. The settings rows come last.
 */
#include "books/NavigationImport.h"

#include "books/ResourceType.h"
#include "books/XmlText.h"
#include "runtime/values/Json.h"

#include <QCryptographicHash>

namespace books {

using namespace Qt::StringLiterals;
using namespace resourceType;
using runtime::Value;

struct NavigationImport::Entry {
    struct VectorFile {
        QString type;
        QString name;
    };

    static std::vector<Entry> readAll(const QByteArray& bytes); // in reading order; empty when damaged

    void readInfo(PackageXml& xml);
    // An element that the file doesn't have gives an empty text.
    QString operator[](const char* name) const { return info.value(QLatin1String(name)); }

    bool isPage = false;
    int parent = -1; // place of the section that holds it
    QXmlStreamAttributes attributes;
    QHash<QString, QString> info;
    QString thumbnail; // of a page
    std::vector<VectorFile> vectorFiles;
};

void NavigationImport::Entry::readInfo(PackageXml& xml)
{
    while (xml.readNextStartElement()) {
        xml.countRecord();
        const auto name = xml.name().toString();
        // Read even when the name is already known, because this also moves past the element. The
        // first of two with one name counts.
        const auto text = readText(xml);
        if (!info.contains(name))
            info.insert(name, text);
    }
}

// Sections lie in each other as deep as the file likes, so they are read in one loop.
std::vector<NavigationImport::Entry> NavigationImport::Entry::readAll(const QByteArray& bytes)
{
    PackageXml xml(bytes);
    std::vector<Entry> entries;
    int current = -1;
    while (!xml.atEnd()) {
        const auto token = xml.readNext();
        // The branches below read all other elements to their end, so an end seen here closes the
        // book, a section or a page.
        if (token == QXmlStreamReader::EndElement)
            current = entries[current].parent;
        if (token != QXmlStreamReader::StartElement)
            continue;

        xml.countRecord();
        const auto name = xml.name();
        const bool isInPage = current >= 0 && entries[current].isPage;
        // The outermost element becomes the book whatever its name. A section or page inside a
        // page makes no entry and is skipped.
        if (current < 0 || (!isInPage && (name == u"section" || name == u"page"))) {
            auto& entry = entries.emplace_back();
            // This has to come before the exchange, as it asks for the old value of current. For a
            // book with one section that holds one page, the parents are -1, 0 and 1.
            entry.isPage = current >= 0 && name == u"page";
            entry.parent = std::exchange(current, int(entries.size()) - 1);
            entry.attributes = xml.attributes();
        } else if (name == u"info") {
            entries[current].readInfo(xml);
        } else if (isInPage && name == u"thumbnail") {
            entries[current].thumbnail = readText(xml);
        } else if (isInPage && name == u"vector_file") {
            const auto type = xml.attributes().value("type"_L1).toString();
            entries[current].vectorFiles.push_back({ type, readText(xml) });
        } else {
            xml.skipCurrentElement();
        }
    }
    return xml.hasError() ? std::vector<Entry>() : entries;
}

bool NavigationImport::run(const QByteArray& xml)
{
    const auto entries = Entry::readAll(xml);
    if (entries.empty())
        return false;

    addBook(entries.front());
    // Grows in step with the entries: ids[n] is the row made from entries[n].
    std::vector<qint64> ids{ _bookId };
    for (auto entry = entries.begin() + 1; entry != entries.end(); ++entry) {
        const auto parent = ids[entry->parent];
        ids.push_back(entry->isPage ? addPage(*entry, parent) : addSection(*entry, parent));
    }
    addSettings("page_settings", "page_single.xml", "settings:pageviewer");
    addSettings("exe_settings", "zarn:/XML/_defaults.xml", "settings:exercise");
    return true;
}

void NavigationImport::addBook(const Entry& root)
{
    _printable = root.attributes.value("default_printable"_L1) != u"false";
    const auto title = root["title"];

    ResourceRow book;
    book.title = title;
    // Kept in the member, so that bookCode() answers the code that was really used.
    if (_bookCode.isEmpty())
        _bookCode = QCryptographicHash::hash(title.toUtf8(), QCryptographicHash::Md5).toHex();
    book.resource_code = _bookCode;
    // "sub_title" and "subtitle" are two different elements: the first becomes the description,
    // the second the authors.
    book.description = root["sub_title"];
    book.content = runtime::json::write(Value::object({ { "title_long", root["title_long"] },
        { "default_printable", _printable }, { "authors", root["subtitle"] } }));
    book.resource_type_id = Book;
    book.assets.push_back(_book.makeAsset(_folders.preview(root["thumbnail"]), "index_img"));
    _bookId = _book.addNamedResource(std::move(book));
    // The book gets 0 where the other rows name what holds them.
    _book.addLink(_bookId, 0);
}

qint64 NavigationImport::addSection(const Entry& section, qint64 parent)
{
    const auto type = section["section_type"];
    const auto* skin = type == "volume" ? "volume" : type == "unit" ? "unit1" : "rb1";

    ResourceRow row;
    row.resource_code = section.attributes.value("id"_L1).toString();
    row.title = section["title"];
    row.content = runtime::json::write(Value::object({ { "label", "" }, { "skin", skin } }));
    row.resource_type_id = BookStructure;
    row.assets.push_back(_book.makeAsset(_folders.preview(section["thumbnail"]), "index_image"));
    const auto id = _book.addNamedResource(std::move(row));

    // Remembered for addPage(), which links the next page to it.
    if (type == "volume")
        _pendingVolume = id;
    // The order is that of the last page added: after four pages a section gets 4 and the next
    // page 5. A nested section is linked to the book as well as to its parent.
    if (parent != _bookId)
        _book.addLink(id, _bookId, _pageOrder);
    _book.addLink(id, parent, _pageOrder);
    return id;
}

qint64 NavigationImport::addPage(const Entry& page, qint64 parent)
{
    // With "12" and "13" the title is "12 - 13"; when one of them is empty, it is the other alone.
    QStringList titles{ page["sx"], page["dx"] };
    titles.removeAll("");

    ResourceRow row;
    row.resource_code = page.attributes.value("id"_L1).toString();
    row.title = titles.join(" - ");
    row.content = runtime::json::write(
        Value::object({ { "dx", page["dx"] }, { "sx", page["sx"] }, { "label", page["title"] } }));
    row.resource_type_id = Page;
    if (!page.thumbnail.isEmpty())
        row.assets.push_back(_book.makeAsset(_folders.preview(page.thumbnail), "page_thumb"));
    // A file of a type other than these two is left out.
    for (const auto& [type, file] : page.vectorFiles) {
        if (type.isEmpty())
            row.assets.push_back(_book.makeAsset(_folders.page(file), "page_swf"));
        else if (type == "zoom_correct")
            row.assets.push_back(_book.makeAsset(_folders.page(file), "page_swf_correct"));
    }
    const auto id = _book.addNamedResource(std::move(row), page["title"]);

    // Raised before the links are made, so the first page has order 1.
    ++_pageOrder;
    // The exchange clears the volume, so later pages don't get this link.
    if (_pendingVolume)
        _book.addLink(id, std::exchange(_pendingVolume, 0), _pageOrder);
    _book.addLink(id, _bookId, _pageOrder);
    if (parent != _bookId)
        _book.addLink(id, parent, _pageOrder);
    return id;
}

void NavigationImport::addSettings(const QString& name, const QString& file, const QString& use)
{
    ResourceRow row;
    row.resource_code = name;
    row.title = name;
    row.resource_type_id = Settings;
    row.assets.push_back(_book.makeAsset(file, use));
    _book.addLink(_book.addResource(std::move(row)), _bookId);
}

} // namespace books
