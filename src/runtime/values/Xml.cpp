/*
 * Reads XML into a tree of nodes, changes it in place and writes it back. Both parse() functions
 * hand a reader to one loop, which builds the tree token by token. Parents own their children and
 * children refer back weakly, so whoever keeps the root keeps the tree. insert(), remove() and
 * clear() change both directions together; append(), setText() and deepCopy() build on them.
 * Writing walks down the tree and drops or escapes what would not read back.
 */
#include "runtime/values/Xml.h"

#include "runtime/values/XmlText.h"

#include <QXmlStreamReader>

#include <algorithm>

namespace runtime {
namespace {

// Limits how deep a parsed tree gets, since writing, copying and searching call themselves once
// per level. Level 512 is still read, level 513 ends the parsing with an error.
constexpr int DeepestLevel = 512;

// HTML's own name for the blank that French texts are full of.
class KnownEntities : public QXmlStreamEntityResolver {
public:
    QString resolveUndeclaredEntity(const QString& name) override
    {
        return name == QLatin1String("nbsp") ? QString(QChar::Nbsp) : QString();
    }
};

XmlNode::Ptr read(QXmlStreamReader& reader, QString* error)
{
    // The reader only borrows the resolver, which therefore has to live until the loop below has
    // ended.
    KnownEntities entities;
    // Prefixes stay part of the names and xmlns declarations come as ordinary attributes, so both
    // are written back as they were read.
    reader.setNamespaceProcessing(false);
    reader.setEntityResolver(&entities);

    XmlNode::Ptr root, current;
    for (int level = 0; !reader.atEnd();) {
        switch (reader.readNext()) {
        case QXmlStreamReader::StartElement: {
            if (++level > DeepestLevel) {
                reader.raiseError(QStringLiteral("Nested too deeply"));
                break;
            }
            auto element = XmlNode::element(reader.qualifiedName().toString());
            for (const auto& attribute : reader.attributes())
                element->setAttribute(attribute.qualifiedName().toString(), attribute.value().toString());
            current ? current->append(element) : root = element;
            current = element;
            break;
        }
        case QXmlStreamReader::EndElement:
            --level;
            // After the root has closed there is no parent, so current is none and white space
            // behind the root is skipped.
            current = current->parent();
            break;
        case QXmlStreamReader::Characters:
            if (current)
                current->append(XmlNode::text(reader.text().toString(), reader.isCDATA()));
            break;
        default:
            break;
        }
    }
    // Half a tree is never handed out: a text that breaks off in the middle counts as an error as
    // well.
    if (!reader.hasError())
        return root;
    if (error)
        *error = QStringLiteral("Line %1: %2").arg(reader.lineNumber()).arg(reader.errorString());
    return nullptr;
}

// In attributes, line feeds and tabs become references, because a parser would turn them into
// blanks. A carriage return needs one in plain text too, where it would be read as a line feed.
// Escaping ">" keeps "]]>" out of plain text, where XML forbids it.
QString escaped(const QString& text, bool isAttribute)
{
    QString result;
    for (const auto letter : holdableText(text)) {
        switch (letter.unicode()) {
        case '&':
            result += QLatin1String("&amp;");
            break;
        case '<':
            result += QLatin1String("&lt;");
            break;
        case '>':
            result += QLatin1String("&gt;");
            break;
        case '\r':
            result += QLatin1String("&#13;");
            break;
        case '"':
            result += QLatin1String(isAttribute ? "&quot;" : "\"");
            break;
        case '\n':
            result += QLatin1String(isAttribute ? "&#10;" : "\n");
            break;
        case '\t':
            result += QLatin1String(isAttribute ? "&#9;" : "\t");
            break;
        default:
            result += letter;
        }
    }
    return result;
}

void write(QString& out, const XmlNode& node)
{
    if (node.kind() == XmlNode::Kind::Text) {
        out += escaped(node.text(), false);
        return;
    }
    if (node.kind() == XmlNode::Kind::CData) {
        // Characters are dropped first, since that can bring "]]" and ">" together. Then "a]]>b"
        // is cut into two sections, "a]]" and ">b", which read back as two nodes with the same
        // joined text.
        auto text = holdableText(node.text());
        text.replace(QLatin1String("]]>"), QLatin1String("]]]]><![CDATA[>"));
        out += QLatin1String("<![CDATA[") + text + QLatin1String("]]>");
        return;
    }

    out += u'<' + node.name();
    for (const auto& [name, value] : node.attributes())
        out += u' ' + name + QLatin1String("=\"") + escaped(value, true) + u'"';
    if (node.children().empty()) {
        out += QLatin1String("/>");
        return;
    }
    out += u'>';
    for (const auto& child : node.children())
        write(out, *child);
    out += QLatin1String("</") + node.name() + u'>';
}

// Each match goes in before those below it, which gives document order. The search also goes on
// inside a match.
void collect(const XmlNode& node, QStringView name, std::vector<XmlNode::Ptr>& found)
{
    for (const auto& child : node.children()) {
        if (child->isElement(name))
            found.push_back(child);
        collect(*child, name, found);
    }
}

} // namespace

QString holdableText(const QString& text)
{
    QString result;
    result.reserve(text.size());
    for (qsizetype i = 0; i < text.size(); ++i) {
        const auto letter = text[i];
        const auto code = letter.unicode();
        // A pair is taken in one step, so a surrogate that reaches the next branch is a lone one
        // and falls out.
        if (letter.isHighSurrogate() && i + 1 < text.size() && text[i + 1].isLowSurrogate()) {
            result += letter;
            result += text[++i];
        } else if ((code >= 0x20 && !letter.isSurrogate() && code < 0xFFFE) || code == '\t' || code == '\n'
            || code == '\r') {
            result += letter;
        }
    }
    return result;
}

XmlNode::Ptr XmlNode::element(const QString& name, const QString& text)
{
    auto node = std::make_shared<XmlNode>();
    node->_name = name;
    // Without a text there is no child, and the element is written as one closed tag. setText()
    // with an empty text leaves an empty node, and so a pair of tags.
    if (!text.isEmpty())
        node->setText(text);
    return node;
}

XmlNode::Ptr XmlNode::text(const QString& text, bool asCData)
{
    auto node = std::make_shared<XmlNode>();
    node->_kind = asCData ? Kind::CData : Kind::Text;
    node->_text = text;
    return node;
}

XmlNode::Ptr XmlNode::parse(QByteArrayView bytes, QString* error)
{
    // The bytes aren't copied here, so they must stay until read() returns; the tree keeps strings
    // of its own.
    QXmlStreamReader reader(QByteArray::fromRawData(bytes.data(), bytes.size()));
    return read(reader, error);
}

XmlNode::Ptr XmlNode::parse(QStringView text, QString* error)
{
    QXmlStreamReader reader(text.toString());
    return read(reader, error);
}

bool XmlNode::isElement(QStringView name) const
{
    return _kind == Kind::Element && (name.isEmpty() || _name == name);
}

QString XmlNode::attribute(QStringView name, const QString& fallback) const
{
    for (const auto& [key, value] : _attributes) {
        if (key == name)
            return value;
    }
    return fallback;
}

bool XmlNode::hasAttribute(QStringView name) const
{
    return std::any_of(_attributes.begin(), _attributes.end(),
        [name](const auto& attribute) { return attribute.first == name; });
}

void XmlNode::setAttribute(const QString& name, const QString& value)
{
    for (auto& [key, old] : _attributes) {
        if (key == name) {
            old = value;
            return;
        }
    }
    _attributes.emplace_back(name, value);
}

void XmlNode::removeAttribute(QStringView name)
{
    std::erase_if(_attributes, [name](const auto& attribute) { return attribute.first == name; });
}

XmlNode::Ptr XmlNode::child(QStringView name) const
{
    const auto found = std::find_if(
        _children.begin(), _children.end(), [name](const Ptr& child) { return child->isElement(name); });
    return found == _children.end() ? nullptr : *found;
}

QString XmlNode::childText(QStringView name) const
{
    const auto found = child(name);
    return found ? found->text() : QString();
}

std::vector<XmlNode::Ptr> XmlNode::elements(QStringView name) const
{
    std::vector<Ptr> found;
    std::copy_if(_children.begin(), _children.end(), std::back_inserter(found),
        [name](const Ptr& child) { return child->isElement(name); });
    return found;
}

std::vector<XmlNode::Ptr> XmlNode::descendants(QStringView name) const
{
    std::vector<Ptr> found;
    collect(*this, name, found);
    return found;
}

XmlNode::Ptr XmlNode::append(Ptr child)
{
    insert(qsizetype(_children.size()), child);
    return child;
}

// The child must not be null. It leaves its old parent before the index is applied, so within one
// parent the index counts without it: of a, b, c, insert(1, a) gives b, a, c. append(a) passes 3,
// which the clamp brings down to 2.
void XmlNode::insert(qsizetype index, Ptr child)
{
    // A ring of owners would never be freed, and a walk down the tree would never end.
    for (const auto* above = this; above; above = above->parent().get()) {
        if (above == child.get())
            return; // nothing lies inside itself
    }
    if (const auto old = child->parent())
        old->remove(child);
    child->_parent = weak_from_this();
    _children.insert(
        _children.begin() + std::clamp<qsizetype>(index, 0, qsizetype(_children.size())), std::move(child));
}

void XmlNode::remove(const Ptr& child)
{
    const auto place = std::find(_children.begin(), _children.end(), child);
    if (place == _children.end())
        return;
    (*place)->_parent.reset();
    _children.erase(place);
}

void XmlNode::clear()
{
    // Somebody may still hold a child, and its parent() has to say none from now on.
    for (const auto& child : _children)
        child->_parent.reset();
    _children.clear();
}

QString XmlNode::text() const
{
    if (_kind != Kind::Element)
        return _text;
    QString all;
    for (const auto& child : _children)
        all += child->text();
    return all;
}

void XmlNode::setText(const QString& text)
{
    if (_kind != Kind::Element) {
        _text = text;
        return;
    }
    clear();
    append(XmlNode::text(text));
}

XmlNode::Ptr XmlNode::deepCopy() const
{
    auto copy = std::make_shared<XmlNode>();
    copy->_kind = _kind;
    copy->_name = _name;
    copy->_text = _text;
    copy->_attributes = _attributes;
    for (const auto& child : _children)
        copy->append(child->deepCopy());
    return copy;
}

QString XmlNode::write() const
{
    QString out;
    runtime::write(out, *this);
    return out;
}

QString XmlNode::writeDocument() const
{
    // The result is still a QString, so whoever stores it has to encode it as UTF-8 to match the
    // declaration.
    return QLatin1String("<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n") + write();
}

} // namespace runtime
