/*
 * Turns single values into XML elements and back, with one pair of overloads for each kind of
 * value. A reader first looks at the element's text and leaves the variable alone when it is
 * empty, so a default set beforehand survives. The rows of Fields pick the overload by the type of
 * the field.
 */
#include "engine/editors/Fields.h"

#include <cmath>

using namespace runtime;

namespace engine::editors {
namespace {

double numberIn(const QString& text)
{
    bool isNumber = false;
    const auto number = text.trimmed().toDouble(&isNumber);
    return isNumber ? number : std::nan("");
}

} // namespace

void readValue(const XmlNode& element, QString& value)
{
    if (const auto text = element.text(); !text.isEmpty())
        value = text;
}

void readValue(const XmlNode& element, double& value)
{
    if (const auto text = element.text(); !text.isEmpty())
        value = numberIn(text);
}

// Without its fraction and modulo 2^32.
void readValue(const XmlNode& element, quint32& value)
{
    const auto text = element.text();
    if (text.isEmpty())
        return;
    // The detour over qint64 wraps negative numbers: -1 becomes 4294967295, and 4294967298.7
    // becomes 2. Not-a-number and infinity end as 0.
    const auto number = std::fmod(std::trunc(numberIn(text)), 4294967296.0);
    value = std::isfinite(number) ? quint32(qint64(number)) : 0;
}

void readValue(const XmlNode& element, bool& value)
{
    if (const auto text = element.text(); !text.isEmpty())
        value = text == "true";
}

XmlNode::Ptr writeValue(const QString& name, const QString& value)
{
    auto element = XmlNode::element(name);
    element->append(XmlNode::text(value.isNull() ? QStringLiteral("null") : value, true));
    return element;
}

XmlNode::Ptr writeValue(const QString& name, double value)
{
    return XmlNode::element(name, numberText(value));
}

XmlNode::Ptr writeValue(const QString& name, quint32 value)
{
    return XmlNode::element(name, QString::number(value));
}

XmlNode::Ptr writeValue(const QString& name, bool value)
{
    return XmlNode::element(name, value ? "true" : "false");
}

} // namespace engine::editors
