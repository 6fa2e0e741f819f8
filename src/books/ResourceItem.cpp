/*
 * Reads the package's list of items from XML into plain structures, in one pass from front to
 * back. readAll() steps through the children of the root, readItem() takes one item, and
 * readWindow() and readFile() take the children that carry numbers. They share one reader, so each
 * has to leave it at the end of its own element, or the loop above would lose its place. Elements
 * with other names are skipped with all they contain.
 */
#include "books/ResourceItem.h"

#include "books/XmlText.h"

#include <span>

namespace books {

using namespace Qt::StringLiterals;

namespace {

ResourceItem::Window readWindow(QXmlStreamReader& xml)
{
    // Taken before skipCurrentElement(), which moves the reader on to the end tag, where there are
    // no attributes.
    const auto attributes = xml.attributes();
    const auto number = [&](QLatin1String name) {
        return numberIn(attributes.value(name));
    };
    xml.skipCurrentElement();
    return { number("x"_L1), number("y"_L1), number("w"_L1), number("h"_L1), number("rotation"_L1) };
}

// Pairs the name of an attribute with the key its number is kept under: "w" of an image becomes
// "width".
struct NumberName {
    QLatin1String attribute;
    std::string_view key;
};
constexpr NumberName ImageNumbers[]
    = { { "x"_L1, "x" }, { "y"_L1, "y" }, { "w"_L1, "width" }, { "h"_L1, "height" } };
constexpr NumberName CaptionsNumbers[] = { { "margin_top"_L1, "margin_top" }, { "padding"_L1, "padding" } };

ResourceItem::File readFile(QXmlStreamReader& xml, std::span<const NumberName> numbers)
{
    const auto attributes = xml.attributes();
    ResourceItem::File file;
    for (const auto& [attribute, key] : numbers) {
        // An attribute that is absent or empty leaves no entry, which keeps it apart from a given
        // 0: x="12" w="" leaves just x with 12.
        if (const auto text = attributes.value(attribute); !text.isEmpty())
            file.numbers.emplace_back(key, numberIn(text));
    }
    file.name = readText(xml);
    return file;
}

ResourceItem readItem(QXmlStreamReader& xml)
{
    ResourceItem item;
    {
        const auto attributes = xml.attributes(); // held no longer than needed: the reader copies them then
        const auto text = [&](QLatin1String name) {
            return attributes.value(name).toString();
        };
        item.id = text("id"_L1);
        item.type = text("type"_L1);
        item.icon = text("icon"_L1);
        item.category = text("category"_L1);
        item.display = text("display"_L1);
    }
    while (xml.readNextStartElement()) {
        const auto name = xml.name();
        if (name == u"title")
            item.title = readText(xml);
        else if (name == u"resource_file")
            item.resource_file = readText(xml);
        else if (name == u"launcher_file")
            item.launcher_file = readText(xml);
        else if (name == u"capture_window")
            item.capture_window = readWindow(xml);
        else if (name == u"background_image")
            item.background_image = readFile(xml, ImageNumbers);
        else if (name == u"captions_file")
            item.captions_file = readFile(xml, CaptionsNumbers);
        else
            xml.skipCurrentElement();
    }
    return item;
}

} // namespace

std::optional<std::deque<ResourceItem>> ResourceItem::readAll(const QByteArray& bytes)
{
    PackageXml xml(bytes);
    std::deque<ResourceItem> items;
    xml.readNextStartElement();
    while (xml.readNextStartElement()) {
        xml.countRecord();
        if (xml.name() == u"item")
            items.push_back(readItem(xml));
        else
            xml.skipCurrentElement();
    }
    while (!xml.atEnd()) // damage behind the root counts as well
        xml.readNext();
    // One error gives up the whole list, also the items that were read before it.
    return xml.hasError() ? std::nullopt : std::optional(std::move(items));
}

} // namespace books
