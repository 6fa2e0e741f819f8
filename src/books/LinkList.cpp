/*
 * Turns the links file into links of a book in two stages. read() parses the bytes and at once
 * writes the details of each link as JSON text, with the attributes of the root standing in for
 * some that a link leaves out. addTo() then looks up both codes of each link, so the book needs
 * its resources before that call. A damaged file yields no list at all.
 */
#include "books/LinkList.h"

#include "books/ContentText.h"
#include "books/ResourceType.h"
#include "books/XmlText.h"

namespace books {

using namespace Qt::StringLiterals;

namespace {

// A missing attribute and an empty one both give the fallback.
double numberOr(QStringView text, double otherwise)
{
    return text.isEmpty() ? otherwise : numberIn(text);
}

// What the root of the file sets for links that don't say otherwise.
struct Defaults {
    explicit Defaults(const QXmlStreamAttributes& root)
        : icon_visibility(root.value("default_visibility"_L1) != u"false")
        , bounds_color(root.value("default_color"_L1).toString())
        , bounds_alpha(numberOr(root.value("default_bounds_alpha"_L1), 1))
        , zoom_edit_fontsize(numberOr(root.value("default_zoomedit_fontsize"_L1), 9))
    {
    }

    bool icon_visibility;
    QString bounds_color;
    double bounds_alpha;
    double zoom_edit_fontsize;
};

// Where the button of a resource stands on its page, and how it looks.
QString placement(const QXmlStreamAttributes& link, const Defaults& defaults, ContentText& details)
{
    // On a link only "true" shows the icon, while the root hides it only with "false": the value
    // "1" hides as the first and shows as the second.
    const auto visibility = link.value("visibility"_L1);
    const bool isLeft = link.value("align"_L1) == u"top-left";
    details.add("icon_visibility", visibility.isEmpty() ? defaults.icon_visibility : visibility == u"true");
    details.add("icon_align", isLeft ? "left" : "right");
    const auto color = link.value("color"_L1);
    // With no colour on the link or the root the key is still written, as null.
    if (color.isEmpty() && defaults.bounds_color.isEmpty())
        details.addNull("bounds_color");
    else
        details.add("bounds_color", color.isEmpty() ? defaults.bounds_color : color.toString());
    details.add("bounds_alpha", numberOr(link.value("bounds_alpha"_L1), defaults.bounds_alpha));
    if (const auto orientation = link.value("orientation"_L1); !orientation.isEmpty())
        details.add("bounds_orientation", orientation.toString());
    constexpr std::pair<QLatin1String, std::string_view> numbers[] = { { "x"_L1, "x" }, { "y"_L1, "y" },
        { "w"_L1, "width" }, { "h"_L1, "height" }, { "rotation"_L1, "rotation" } };
    for (const auto& [attribute, key] : numbers) {
        // These have no default, so a missing attribute leaves its key out.
        if (const auto text = link.value(attribute); !text.isEmpty())
            details.add(key, numberIn(text));
    }
    details.add("zoom_edit_fontsize", defaults.zoom_edit_fontsize);
    details.add("icon_inside", true);
    return details.take();
}

} // namespace

std::optional<LinkList> LinkList::read(const QByteArray& bytes)
{
    LinkList list;
    PackageXml xml(bytes);
    xml.readNextStartElement();
    const Defaults defaults(xml.attributes());
    ContentText details;
    while (!xml.atEnd()) {
        if (xml.readNext() != QXmlStreamReader::StartElement)
            continue;
        xml.countRecord();
        if (xml.name() == u"link") {
            const auto link = xml.attributes();
            list._links.push_back({ link.value("res_id"_L1).toString(), link.value("target_id"_L1).toString(),
                placement(link, defaults, details) });
        }
        // Moves past the end of the child, so a link nested inside another element is not seen.
        xml.skipCurrentElement();
    }
    return xml.hasError() ? std::nullopt : std::optional(std::move(list));
}

int LinkList::addTo(BookBuilder& book) const
{
    int missing = 0;
    for (const auto& link : _links) {
        const auto* resource = book.find(link.res_id);
        const auto* target = book.find(link.target_id);
        // A link counts once, even when both of its codes are unknown.
        if (!resource || !target) {
            ++missing;
            continue;
        }
        // The scale depends on the type of the resource, which is known only here. Position 1 lies
        // just behind the opening brace, and the comma fits because placement() always writes
        // further keys. Working on a copy keeps the list unchanged for another call.
        auto details = link.details;
        if (resource->resource_type_id == resourceType::Crop)
            details.insert(1, u"\"icon_scale\":0.35,");
        book.addLink(resource->id, target->id).details = std::move(details);
    }
    return missing;
}

} // namespace books
