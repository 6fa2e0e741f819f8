/*
 * Turns a slide and its tiles into XML and back. One table of fields for each of the two records
 * serves both directions, so an entry added there is both read and written. Media and annotations
 * aren't plain members and bring their own pair of functions.
 */
#include "engine/slides/SlideData.h"

using namespace runtime;

namespace engine::slides {
namespace {

using editors::Fields;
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

void readDrawn(const XmlNode& annotations, SlideData& slide)
{
    // An element without children leaves annotationsXml null, which stands for a slide with
    // nothing drawn on it.
    if (!annotations.children().empty())
        slide.annotationsXml = annotations.deepCopy();
}

XmlNode::Ptr writeDrawn(const SlideData& slide)
{
    // A copy, so that the document handed out doesn't share its nodes with the slide.
    return slide.annotationsXml ? slide.annotationsXml->deepCopy() : nullptr;
}

const Fields<SlideData>& slideFields()
{
    static const Fields<SlideData> fields{ { "id", &SlideData::id }, { "name", &SlideData::name },
        { "items", "item", &SlideData::items }, { "annotations", readDrawn, writeDrawn } };
    return fields;
}

} // namespace

NodeData NodeData::read(const XmlNode& item)
{
    NodeData node;
    // Set before the fields are read, so that an id in the item can replace it.
    node.id = "-1";
    nodeFields().read(item, node);
    return node;
}

XmlNode::Ptr NodeData::getXml() const
{
    return nodeFields().element("item", *this);
}

SlideData::SlideData(const XmlNode::Ptr& document)
{
    // Without a document the defaults of the members stand.
    if (document)
        slideFields().read(*document, *this);
}

XmlNode::Ptr SlideData::getXml() const
{
    return slideFields().element("map_data", *this);
}

} // namespace engine::slides
