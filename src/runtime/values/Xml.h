#pragma once

#include <QByteArrayView>
#include <QString>
#include <QStringView>

#include <memory>
#include <optional>
#include <utility>
#include <vector>

namespace runtime {

// A small XML tree that is changed in place. It keeps the order of attributes, the white space
// between tags and character data as they were read, reads nothing from outside the text, and
// writes only what it can read again.
class XmlNode : public std::enable_shared_from_this<XmlNode> {
public:
    enum class Kind { Element, Text, CData };
    using Ptr = std::shared_ptr<XmlNode>;

    static Ptr element(const QString& name, const QString& text = {});
    static Ptr text(const QString& text, bool asCData = false);

    // The root element of a document. None when it isn't well formed. Knows the entities of XML and
    // "&nbsp;"; bytes may say their encoding.
    static Ptr parse(QByteArrayView bytes, QString* error = nullptr);
    static Ptr parse(QStringView text, QString* error = nullptr);

    Kind kind() const { return _kind; }
    bool isElement(QStringView name = {}) const; // any element, or one of that name
    const QString& name() const { return _name; } // as written, prefix included; of elements
    void setName(const QString& name) { _name = name; }

    // Attributes, in their order.
    QString attribute(QStringView name, const QString& fallback = {}) const;
    bool hasAttribute(QStringView name) const;
    void setAttribute(const QString& name, const QString& value);
    void removeAttribute(QStringView name);
    const std::vector<std::pair<QString, QString>>& attributes() const { return _attributes; }

    // Children.
    const std::vector<Ptr>& children() const { return _children; }
    Ptr parent() const { return _parent.lock(); }
    Ptr child(QStringView name) const; // the first element of that name, or none
    QString childText(QStringView name) const; // empty when there is none of that name
    std::vector<Ptr> elements(QStringView name = {}) const; // child elements, all or of that name
    std::vector<Ptr> descendants(QStringView name) const; // in document order
    Ptr append(Ptr child); // taken from its old parent; answers the child
    void insert(qsizetype index, Ptr child);
    void remove(const Ptr& child);
    void clear(); // without children

    // The text of this node and all below it.
    QString text() const;
    void setText(const QString& text); // in place of all children

    Ptr deepCopy() const; // without a parent
    // Characters that XML can't hold are left out; "]]>" in character data is split.
    QString write() const;
    QString writeDocument() const; // with the XML declaration

private:
    Kind _kind = Kind::Element;
    QString _name;
    QString _text;
    std::vector<std::pair<QString, QString>> _attributes;
    std::vector<Ptr> _children;
    std::weak_ptr<XmlNode> _parent;
};

} // namespace runtime
