/*
 * Reads the links file into sets of attributes first and changes the book only once the reader has
 * reached the end without an error. Each link is then matched by its two codes, and its details
 * are made as JSON from its own attributes, with those of the root as fallback. The resources have
 * to be in the book before, because the type of a resource also decides what the details hold.
 */
#include "books/LinkListImport.h"

#include "books/ResourceType.h"
#include "runtime/values/Json.h"

#include <QXmlStreamReader>

namespace books {

using namespace Qt::StringLiterals;
using runtime::Value;

namespace {

// What the root of the file sets for links that don't say otherwise.
struct Defaults {
    explicit Defaults(const QXmlStreamAttributes& root)
        : icon_visibility(root.value("default_visibility"_L1) != u"false")
        , bounds_color(textOr(root.value("default_color"_L1), nullptr))
        , bounds_alpha(numberOr(root.value("default_bounds_alpha"_L1), 1))
        , zoom_edit_fontsize(numberOr(root.value("default_zoomedit_fontsize"_L1), 9))
    {
    }

    // The fallback is a Value, so that null can stand for no colour.
    static Value textOr(QStringView text, const Value& otherwise)
    {
        return text.isEmpty() ? otherwise : Value(text.toString());
    }
    // A text that isn't a number gives 0: the fallback serves only a missing or empty attribute.
    static double numberOr(QStringView text, double otherwise)
    {
        return text.isEmpty() ? otherwise : text.toDouble();
    }

    bool icon_visibility;
    Value bounds_color;
    double bounds_alpha;
    double zoom_edit_fontsize;
};

// Holds the attributes until the resource is found, since details() has to be told whether it is a
// crop.
struct PlacedLink {
    QXmlStreamAttributes attributes;

    QString details(const Defaults& defaults, bool isCrop) const;
};

// Where the button of a resource stands on its page, and how it looks.
QString PlacedLink::details(const Defaults& defaults, bool isCrop) const
{
    // On a link only "true" shows the icon, while the root hides it only with "false".
    const auto visibility = attributes.value("visibility"_L1);
    auto details = Value::object({
        { "icon_visibility", visibility.isEmpty() ? defaults.icon_visibility : visibility == u"true" },
        { "icon_align", attributes.value("align"_L1) == u"top-left" ? "left" : "right" },
        { "bounds_color", Defaults::textOr(attributes.value("color"_L1), defaults.bounds_color) },
        { "bounds_alpha", Defaults::numberOr(attributes.value("bounds_alpha"_L1), defaults.bounds_alpha) },
    });
    if (const auto orientation = attributes.value("orientation"_L1); !orientation.isEmpty())
        details.set("bounds_orientation", orientation.toString());
    if (isCrop)
        details.set("icon_scale", 0.35);
    constexpr std::pair<QLatin1String, const char*> numbers[] = { { "x"_L1, "x" }, { "y"_L1, "y" },
        { "w"_L1, "width" }, { "h"_L1, "height" }, { "rotation"_L1, "rotation" } };
    for (const auto& [attribute, key] : numbers) {
        // A missing attribute leaves its key out instead of setting it to 0.
        if (const auto text = attributes.value(attribute); !text.isEmpty())
            details.set(key, text.toDouble());
    }
    details.set("zoom_edit_fontsize", defaults.zoom_edit_fontsize);
    details.set("icon_inside", true);
    return runtime::json::write(details);
}

} // namespace

std::optional<int> importLinks(BookBuilder& book, const QByteArray& bytes)
{
    // The bytes are decoded as UTF-8 here, so an encoding that the file declares has no effect.
    QXmlStreamReader xml(QString::fromUtf8(bytes));
    xml.readNextStartElement();
    const Defaults defaults(xml.attributes());
    std::vector<PlacedLink> links;
    while (!xml.atEnd()) {
        if (xml.readNext() == QXmlStreamReader::StartElement) {
            if (xml.name() == u"link")
                links.push_back({ xml.attributes() });
            xml.skipCurrentElement();
        }
    }
    if (xml.hasError())
        return {};

    int missing = 0;
    for (const auto& link : links) {
        const auto* resource = book.find(link.attributes.value("res_id"_L1).toString());
        const auto* target = book.find(link.attributes.value("target_id"_L1).toString());
        if (resource && target)
            book.addLink(resource->id, target->id).details
                = link.details(defaults, resource->resource_type_id == Crop);
        else
            ++missing;
    }
    // 0 means that every link was placed, unlike the empty answer for a damaged file.
    return missing;
}

} // namespace books
