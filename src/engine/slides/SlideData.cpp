#include "engine/slides/SlideData.h"

using namespace runtime;

namespace engine::slides {
namespace {

using editors::Fields;
using editors::readValue;
using editors::writeValue;

// The code stands last, where other readers skip it.
void readMedia(const XmlNode& element, NodeData& node)
{
    node.media.id = element.childText(u"id");
    node.media.code = element.childText(u"code");
}

XmlNode::Ptr writeMedia(const NodeData& node)
{
    auto element = XmlNode::element("media");
    element->append(XmlNode::element("id", node.media.id));
    if (!node.media.code.isEmpty())
        element->append(writeValue("code", node.media.code));
    return element;
}

const Fields<NodeData>& nodeFields()
{
    using Data = NodeData;
    static const Fields<Data> fields{
        { "id", &Data::id },
        { "x", &Data::x },
        { "y", &Data::y },
        { "width", &Data::width },
        { "height", &Data::height },
        { "title", &Data::title },
        { "comment", &Data::comment },
        { "media", readMedia, writeMedia },
    };
    return fields;
}

} // namespace

NodeData NodeData::read(const XmlNode& item)
{
    NodeData node;
    node.id = "-1";
    nodeFields().read(item, node);
    return node;
}

XmlNode::Ptr NodeData::getXml() const
{
    auto item = XmlNode::element("item");
    nodeFields().write(*this, *item);
    return item;
}

SlideData::SlideData(const XmlNode::Ptr& document)
{
    if (!document)
        return;
    for (const auto& [element, text] : { std::pair{ "id", &id }, std::pair{ "name", &name } }) {
        if (const auto found = document->child(QString(element)))
            readValue(*found, *text);
    }
    items = editors::readAll<NodeData>(*document, u"items", u"item");
    if (const auto drawn = document->child(u"annotations"); drawn && !drawn->children().empty())
        annotationsXml = drawn->deepCopy();
}

XmlNode::Ptr SlideData::getXml() const
{
    auto document = XmlNode::element("map_data");
    document->append(writeValue("id", id));
    document->append(writeValue("name", name));
    editors::writeAll(items, *document, "items");
    if (annotationsXml)
        document->append(annotationsXml->deepCopy());
    return document;
}

} // namespace engine::slides
