#pragma once

#include "engine/editors/Fields.h"
#include "engine/editors/NodeData.h"

namespace engine::slides {

// One tile: a resource, and below it a title and a comment. Its size is that of the picture alone; 0: it
// takes one from its picture.
struct NodeData : editors::NodeData {
    static inline const QString NewTitle = "-new-"; // gives way to that of the resource

    static NodeData read(const runtime::XmlNode& item);
    runtime::XmlNode::Ptr getXml() const;

    QString title = "";
    QString comment = "";
};

// A slide as its document has it.
struct SlideData {
    explicit SlideData(const runtime::XmlNode::Ptr& document = nullptr); // none: a new one
    runtime::XmlNode::Ptr getXml() const;

    QString id = "-1"; // of its resource
    QString name = "";
    std::vector<NodeData> items; // the topmost last
    runtime::XmlNode::Ptr annotationsXml; // what the author has drawn; none: nothing
};

} // namespace engine::slides
