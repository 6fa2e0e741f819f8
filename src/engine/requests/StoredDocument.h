#pragma once

#include "runtime/values/Value.h"
#include "runtime/values/Xml.h"

// Drawings, slides and lesson notes are kept in a resource's content as {"value": text of the document}.
namespace engine::document {

// An XML element or a text as it is stored; JSON stays as it is, and so does null.
runtime::Value stored(const runtime::Value& document);

// The text of the document in a content of any form: {"value"}, {"xml"} or the plain text. Null when it holds
// none.
runtime::Value text(const runtime::Value& content);
runtime::XmlNode::Ptr xml(const runtime::Value& content); // the same, parsed

// Whether a concept map has its document there; otherwise it lies in a file.
inline bool isMap(const runtime::Value& content)
{
    const auto text = content.toText();
    return !text.isEmpty() && text != "{}";
}

// What an editor opens as a new document.
inline runtime::XmlNode::Ptr empty()
{
    return runtime::XmlNode::text({});
}

} // namespace engine::document
