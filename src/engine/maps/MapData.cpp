/*
 * Turns a concept map into XML and back. Nodes, links, media and the map itself each have one
 * table of fields that serves both reading and writing, so a row added there works in both
 * directions. Values whose form in the document differs from the member's, such as shapes, points
 * and the crop area, bring their own pair of functions. Reading starts from an object with its
 * defaults.
 */
#include "engine/maps/MapData.h"

using namespace runtime;

namespace engine::maps {
namespace {

using editors::Fields;
using editors::MediaData;
using editors::readValue;
using editors::writeValue;

XmlNode::Ptr withAttributes(const char* name, std::initializer_list<std::pair<const char*, double>> values)
{
    auto element = XmlNode::element(name);
    for (const auto& [attribute, value] : values)
        element->setAttribute(attribute, numberText(value));
    return element;
}

double attribute(const XmlNode& element, QStringView name)
{
    // A text that isn't a number counts as 0.
    return element.attribute(name).toDouble();
}

// ---- Nodes

constexpr std::pair<Shape, const char*> shapeNames[] = {
    { Shape::Rectangle, "RectangleShapeSkin" },
    { Shape::Rhomb, "RhombShapeSkin" },
    { Shape::Ellipse, "EllipseShapeSkin" },
};

// Older documents name the skins under another path. What isn't one of the first two is the last.
void readShape(const XmlNode& element, NodeData& node)
{
    const auto text = element.text();
    // Without a text the node keeps the shape it has, which for a new one is the rectangle.
    if (text.isEmpty())
        return;
    node.shape = Shape::Ellipse;
    for (const auto& [shape, name] : shapeNames) {
        // The name is looked for anywhere in the text, so the path before it doesn't matter.
        if (text.contains(name))
            node.shape = shape;
    }
}

XmlNode::Ptr writeShape(const NodeData& node)
{
    for (const auto& [shape, name] : shapeNames) {
        if (shape == node.shape)
            return XmlNode::element("shape", QString("maplib.skins.shapes::") + name);
    }
    return nullptr;
}

// Built at the first call and then shared, as are the other tables, so none depends on the order
// in which static objects are set up.
const Fields<MediaData>& mediaFields()
{
    static const Fields<MediaData> fields{
        { "id", &MediaData::id }, { "type", &MediaData::type }, { "previewWidth", &MediaData::previewWidth },
        { "previewHeight", &MediaData::previewHeight }, { "title", &MediaData::title },
        { "code", &MediaData::code }, // other readers skip it
    };
    return fields;
}

void readMedia(const XmlNode& element, NodeData& node)
{
    MediaData media;
    mediaFields().read(element, media);
    // An empty element leaves the node's media untouched.
    if (!media.isEmpty())
        node.media = media;
}

XmlNode::Ptr writeMedia(const NodeData& node)
{
    if (node.media.isEmpty())
        return nullptr;
    return mediaFields().element("media", node.media);
}

void readCropRect(const XmlNode& element, NodeData& node)
{
    // The element's presence is enough to set the area: without attributes it becomes a rectangle
    // of zeros, which is written back, whereas a node without the element gets none.
    node.cropRect = QRectF(attribute(element, u"x"), attribute(element, u"y"), attribute(element, u"w"),
        attribute(element, u"h"));
}

XmlNode::Ptr writeCropRect(const NodeData& node)
{
    // Null means there is nothing to write, as in writeMedia.
    if (!node.cropRect)
        return nullptr;
    const auto& area = *node.cropRect;
    return withAttributes(
        "cropRect", { { "x", area.x() }, { "y", area.y() }, { "w", area.width() }, { "h", area.height() } });
}

const Fields<NodeData>& nodeFields()
{
    using Data = NodeData;
    static const Fields<Data> fields{
        { "id", &Data::id },
        { "layout", &Data::layout },
        { "title", &Data::title },
        { "hasDescription", [](auto& element, auto& node) { readValue(element, node.hasDescription); },
            [](auto& node) {
                // Written as a word, by way of a QString, and not as a bool.
                return writeValue("hasDescription", QString(node.hasDescription ? "true" : "false"));
            } },
        { "description", &Data::description },
        { "x", &Data::x },
        { "y", &Data::y },
        { "width", &Data::width },
        { "height", &Data::height },
        { "titleSize", &Data::titleSize },
        { "titleBold", &Data::titleBold },
        { "titleItalic", &Data::titleItalic },
        { "titleColor", &Data::titleColor },
        { "descriptionSize", &Data::descriptionSize },
        { "descriptionBold", &Data::descriptionBold },
        { "descriptionItalic", &Data::descriptionItalic },
        { "descriptionColor", &Data::descriptionColor },
        { "graphicColor", &Data::graphicColor },
        { "cropRect", readCropRect, writeCropRect },
        { "shape", readShape, writeShape },
        { "media", readMedia, writeMedia },
    };
    return fields;
}

// ---- Links

Fields<LinkData>::Row point(const char* name, QPointF LinkData::*end)
{
    // Both functions outlive this call, so they hold the name and the member pointer by value. The
    // name's characters aren't copied: pass a literal, as linkFields does.
    return { name,
        [end](auto& element, auto& link) {
            link.*end = { attribute(element, u"x"), attribute(element, u"y") };
        },
        [name, end](auto& link) {
            return withAttributes(name, { { "x", (link.*end).x() }, { "y", (link.*end).y() } });
        } };
}

const Fields<LinkData>& linkFields()
{
    using Data = LinkData;
    static const Fields<Data> fields{
        { "id", &Data::id },
        { "type", &Data::type },
        { "label", &Data::label },
        { "labelStyle", &Data::labelStyle },
        { "startNodeId", &Data::startNodeId },
        { "endNodeId", &Data::endNodeId },
        point("startPoint", &Data::startPoint),
        point("endPoint", &Data::endPoint),
        { "weight", &Data::weight },
        { "color", &Data::color },
    };
    return fields;
}

const Fields<MapData>& mapFields()
{
    // The second name in a list's row is that of its entries. NodeData::getXml and
    // LinkData::getXml use the same names, so they have to change together.
    static const Fields<MapData> fields{ { "id", &MapData::id }, { "name", &MapData::name },
        { "items", "item", &MapData::items }, { "links", "link", &MapData::links } };
    return fields;
}

} // namespace

// The starting point for nodes that the user makes and also for those that are read.
NodeData NodeData::made()
{
    NodeData node;
    node.id = editors::newId();
    node.width = 160;
    node.height = 60;
    return node;
}

NodeData NodeData::read(const XmlNode& item)
{
    auto node = made();
    // Takes back the id from made(). Otherwise an item without one would get a different id each
    // time its document is read, and no link could refer to it.
    node.id = QString();
    nodeFields().read(item, node);
    return node;
}

XmlNode::Ptr NodeData::getXml() const
{
    return nodeFields().element("item", *this);
}

LinkData LinkData::made(const QString& startNode, const QString& endNode)
{
    // The end points stay at the origin here; LinkNode::updateNodePoint puts the nodes' centres
    // there.
    LinkData link;
    link.id = editors::newId();
    link.startNodeId = startNode;
    link.endNodeId = endNode;
    return link;
}

LinkData LinkData::read(const XmlNode& element)
{
    LinkData link;
    linkFields().read(element, link);
    return link;
}

XmlNode::Ptr LinkData::getXml() const
{
    return linkFields().element("link", *this);
}

// A link from A to B joins (A, B) as well as (B, A). The tests go in pairs, so sharing just one
// node isn't enough.
bool LinkData::joins(const QString& one, const QString& other) const
{
    return (startNodeId == one && endNodeId == other) || (startNodeId == other && endNodeId == one);
}

MapData::MapData(const XmlNode::Ptr& document)
{
    // Without a document the members keep their defaults, among them the empty id.
    if (!document)
        return;
    // Set before reading, so a document that names no id ends with "-1", and one that has an id
    // overwrites it.
    id = "-1";
    mapFields().read(*document, *this);
}

XmlNode::Ptr MapData::getXml() const
{
    return mapFields().element("map_data", *this);
}

} // namespace engine::maps
