/*
 * Converts between a document and the text that is stored for it. stored() makes sure that the
 * text is JSON, text() gets the document's text back from several forms, and xml() parses that.
 */
#include "engine/requests/StoredDocument.h"

#include "runtime/values/Json.h"
#include "runtime/values/XmlText.h"

namespace engine::document {

using runtime::Value;

Value stored(const Value& document)
{
    if (document.isNothing())
        return nullptr;
    const auto xml = document.toXml();
    const auto text = xml ? xml->write() : document.toText();
    return runtime::json::parse(text) ? text : runtime::json::write(Value::object({ { "value", text } }));
}

Value text(const Value& content)
{
    if (const auto xml = content.toXml())
        return xml->write();

    const auto text = content.toText();
    const auto form = content.isObject() ? content : runtime::json::parse(text).value_or(text);
    // The first text that isn't empty wins; content that isn't JSON stands for itself as `form`.
    for (const auto& found : { form, form["value"], form["xml"] }) {
        if (found.isText() && !found.toText().isEmpty())
            return found;
    }
    return nullptr;
}

runtime::XmlNode::Ptr xml(const Value& content)
{
    return runtime::XmlNode::parse(runtime::holdableText(text(content).toText()));
}

} // namespace engine::document
