/*
 * Turns the package's list of items into rows of the book, one row an item. run() has the whole
 * text parsed first and then hands each item to add(), which fills a draft: the row, and beside it
 * a content object that the fill methods extend according to the item's type. At the end that
 * object is written into the row as JSON and the row goes to the book, whose id for it then serves
 * the link from a page. Parts of pages look up their page in the same book while they are being
 * added.
 */
#include "books/ResourceListImport.h"

#include "books/ImportUtil.h"
#include "books/ResourceType.h"
#include "books/XmlText.h"
#include "runtime/values/Json.h"

namespace books {

using namespace Qt::StringLiterals;
using runtime::Value;

namespace {

// An element with its attributes and its text, kept together because the reader has moved on by
// the time they are used.
struct Element {
    static Element read(QXmlStreamReader& xml)
    {
        // Taken first: readText() moves the reader past the start tag that holds them.
        auto attributes = xml.attributes();
        return { std::move(attributes), readText(xml) };
    }

    // An attribute that is absent, or no number, counts as 0.
    double number(QLatin1String name) const { return attributes.value(name).toDouble(); }

    QXmlStreamAttributes attributes;
    QString text;
};

// Copies the attributes that are there, as numbers.
void copyNumbers(
    const Element& from, Value& to, std::initializer_list<std::pair<const char*, const char*>> names)
{
    for (const auto& [attribute, key] : names) {
        // What is absent or empty gets no key at all, unlike number(), which would answer 0.
        if (const auto text = from.attributes.value(QLatin1String(attribute)); !text.isEmpty())
            to.set(key, text.toDouble());
    }
}

} // namespace

struct ResourceListImport::Item {
    static std::optional<std::vector<Item>> readAll(const QByteArray& bytes);
    static Item read(QXmlStreamReader& xml);

    QString attribute(QLatin1String name) const { return attributes.value(name).toString(); }

    QXmlStreamAttributes attributes;
    QString type;
    QString title;
    QString resource_file;
    QString launcher_file;
    // Empty when the item has no such element. isPartOfPage() needs to tell that from a window
    // without numbers.
    std::optional<Element> capture_window;
    Element background_image;
    Element captions_file;
};

ResourceListImport::Item ResourceListImport::Item::read(QXmlStreamReader& xml)
{
    Item item;
    item.attributes = xml.attributes();
    item.type = item.attribute("type"_L1);
    // Ends at the item's own end tag. Each branch has to use up its element, the last one by
    // skipping it.
    while (xml.readNextStartElement()) {
        const auto name = xml.name();
        if (name == u"title")
            item.title = readText(xml);
        else if (name == u"resource_file")
            item.resource_file = readText(xml);
        else if (name == u"launcher_file")
            item.launcher_file = readText(xml);
        else if (name == u"capture_window")
            item.capture_window = Element::read(xml);
        else if (name == u"background_image")
            item.background_image = Element::read(xml);
        else if (name == u"captions_file")
            item.captions_file = Element::read(xml);
        else
            xml.skipCurrentElement();
    }
    return item;
}

std::optional<std::vector<ResourceListImport::Item>> ResourceListImport::Item::readAll(
    const QByteArray& bytes)
{
    // Decoded beforehand, so the bytes count as UTF-8 whatever encoding the XML declaration names.
    QXmlStreamReader xml(QString::fromUtf8(bytes));
    std::vector<Item> items;
    xml.readNextStartElement();
    while (xml.readNextStartElement()) {
        if (xml.name() == u"item")
            items.push_back(read(xml));
        else
            xml.skipCurrentElement();
    }
    while (!xml.atEnd()) // damage behind the root counts as well
        xml.readNext();
    return xml.hasError() ? std::nullopt : std::optional(std::move(items));
}

bool ResourceListImport::run(const QByteArray& xml)
{
    const auto items = Item::readAll(xml);
    if (!items)
        return false;
    // The order of the file is kept. It matters, since add() asks the book for a page at the
    // moment the part of it is added.
    for (const auto& item : *items)
        add(item);
    return true;
}

// The content stays an object while the fill methods add keys to it. add() writes it into the row
// once they are done, so a key set after that would not be stored.
struct ResourceListImport::Draft {
    ResourceRow row;
    Value content;
};

void ResourceListImport::add(const Item& item)
{
    Draft draft;
    draft.row.resource_code = item.attribute("id"_L1);
    draft.row.title = item.title;
    draft.row.resource_type_id = ImportUtil::getResourceTypeID(item.type);
    draft.row.learning_type_id = ImportUtil::getLearningTypeID(item.attributes.value("icon"_L1));
    draft.content = Value::object({ { "category", item.attribute("category"_L1) } });

    // Stays 0, which means no link, when the item is no part of a page or the book doesn't know
    // the page.
    qint64 page = 0;
    if (isPartOfPage(item)) {
        fillPartOfPage(draft, item);
        if (const auto* named = _book.find(item.resource_file))
            page = named->id;
    } else if (item.type == "link") {
        draft.content.set("url", item.resource_file);
        draft.content.set("external_browser", true);
    } else if (item.type == "karaoke") {
        fillKaraoke(draft, item);
    } else {
        // Has to come before fillArchive(), which marks the first asset of the row as compressed.
        addAsset(draft, item.resource_file, "launch_file");
        if (item.type == "zip")
            fillArchive(draft, item);
        else if (item.type == "exercise")
            fillExercise(draft, item);
    }

    draft.row.content = runtime::json::write(draft.content);
    // The row is moved away here, and the link below needs the id that comes back.
    const auto id = _book.addNamedResource(std::move(draft.row));
    if (page)
        _book.addLink(page, id);
    // The commas around the name make only whole names match: "a.mp3" is found in ",a.mp3,b.mp3,"
    // but not in ",ba.mp3,". An empty name is left out, as it would look for two commas in a row.
    if (!item.resource_file.isEmpty() && _teacherFiles.contains(',' + item.resource_file + ','))
        _teacherResources.set(item.attribute("id"_L1), item.resource_file);
}

// Zooms and crops show a part of a page, which they name in place of a file. A capture is either a
// picture or, with a window on a page, such a part.
bool ResourceListImport::isPartOfPage(const Item& item) const
{
    if (item.type != "capture")
        return item.type == "zoom" || item.type == "zoom_correct" || item.type == "zoom_edit"
            || item.type == "crop";
    // For a capture, the window alone is not enough: the name has to lead to a resource of the
    // type Page. Otherwise the item is handled as a file.
    const auto* named = _book.find(item.resource_file);
    return item.capture_window && named && named->resource_type_id == Page;
}

void ResourceListImport::fillPartOfPage(Draft& draft, const Item& item) const
{
    // Without a window all five numbers become 0, but the keys are still written.
    const auto window = item.capture_window.value_or(Element());
    draft.content.set("x", window.number("x"_L1));
    draft.content.set("y", window.number("y"_L1));
    draft.content.set("width", window.number("w"_L1));
    draft.content.set("height", window.number("h"_L1));
    draft.content.set("rotation", window.number("rotation"_L1));
    draft.content.set("resource_file", item.resource_file);
    if (item.type == "zoom_correct")
        draft.content.set("zoom_correct", true);
    // A crop without a window keeps the type that add() looked up from the item's type.
    if (item.type == "crop" && item.capture_window)
        draft.row.resource_type_id = Crop;

    // A part without a title is named after its page: "Image 12" where the page's label is 12. If
    // the page isn't found, the title stays empty.
    const auto* page = _book.find(item.resource_file);
    if (page && item.title.isEmpty())
        draft.row.title = "Image " + page->label;
}

void ResourceListImport::fillArchive(Draft& draft, const Item& item)
{
    const QString inBrowser = ";out";
    // Relies on the asset that add() has made just before; front() of an empty list would be
    // undefined.
    draft.row.assets.front().compression = "zip";
    // The word "null" counts as no launcher, too. Such an archive keeps the type it has.
    if (item.launcher_file.isEmpty() || item.launcher_file == "null")
        return;

    auto launcher = item.launcher_file;
    // Compared before the ending is cut off, so only the bare word "partner" gives Ina; with
    // ";out" behind it the type is Browser.
    draft.row.resource_type_id = launcher == "partner" ? Ina : Browser;
    // "start.html;out" is stored as the launch file "start.html", with external_browser set.
    if (launcher.endsWith(inBrowser)) {
        launcher.chop(inBrowser.size());
        draft.content.set("external_browser", true);
    }
    draft.content.set("launch_file", launcher);
}

void ResourceListImport::fillKaraoke(Draft& draft, const Item& item)
{
    if (item.attributes.value("display"_L1) == u"type1")
        draft.content.set("display", "type1");
    // The numbers of the picture are copied only when it names a file. The same holds for the
    // captions below.
    if (!item.background_image.text.isEmpty()) {
        copyNumbers(item.background_image, draft.content,
            { { "x", "x" }, { "y", "y" }, { "w", "width" }, { "h", "height" } });
        addAsset(draft, item.background_image.text, "image");
    }
    if (!item.captions_file.text.isEmpty()) {
        copyNumbers(
            item.captions_file, draft.content, { { "margin_top", "margin_top" }, { "padding", "padding" } });
        addAsset(draft, item.captions_file.text, "captions");
    }
    if (!item.resource_file.isEmpty())
        addAsset(draft, item.resource_file, "media");
}

// An exercise needs the files beside its own.
void ResourceListImport::fillExercise(Draft& draft, const Item& item)
{
    const auto& file = item.resource_file;
    // "ex/12/start.html" adds the folder "ex/12/". A name without a separator adds none.
    if (const auto end = file.lastIndexOf('/'); end >= 0)
        addAsset(draft, file.left(end + 1), "folder");
    // The last backslash is replaced by a slash, while earlier ones stay: "ex\12\start.html" adds
    // "ex\12/".
    if (const auto end = file.lastIndexOf('\\'); end >= 0)
        addAsset(draft, file.left(end) + '/', "folder");
}

void ResourceListImport::addAsset(Draft& draft, const QString& file, const QString& use)
{
    // The use tells the assets of one resource apart, such as "launch_file" and "folder" of an
    // exercise.
    draft.row.assets.push_back(_book.makeAsset("zarn:/ressources/" + file, use));
}

} // namespace books
