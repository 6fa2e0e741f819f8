#pragma once

#include "runtime/values/Value.h"
#include "runtime/values/Xml.h"

namespace engine::editors {

// Single values as documents have them: texts as character data, all others plain. A text that holds no value
// is written as "null". An empty element leaves the value as it is.
void readValue(const runtime::XmlNode& element, QString& value);
void readValue(const runtime::XmlNode& element, double& value); // not-a-number for what is no number
void readValue(const runtime::XmlNode& element, quint32& value);
void readValue(const runtime::XmlNode& element, bool& value);
runtime::XmlNode::Ptr writeValue(const QString& name, const QString& value);
runtime::XmlNode::Ptr writeValue(const QString& name, double value);
runtime::XmlNode::Ptr writeValue(const QString& name, quint32 value);
runtime::XmlNode::Ptr writeValue(const QString& name, bool value);

// How a record stands in a document: a row for each element, in the order in which they are written.
//
//     const Fields<NodeData> fields{ { "id", &NodeData::id }, { "x", &NodeData::x }, { "y", &NodeData::y } };
//     fields.read(*item, node);
//     document->append(fields.element("item", node));
template <class Record>
class Fields {
public:
    using Read = std::function<void(const runtime::XmlNode& element, Record& record)>;
    using Write = std::function<runtime::XmlNode::Ptr(const Record& record)>; // null: no element

    struct Row {
        Row(const char* name, Read read, Write write) // what stands there in a way of its own
            : name(name)
            , read(std::move(read))
            , write(std::move(write))
        {
        }
        template <class Value, class Holder>
        Row(const char* name, Value Holder::*field)
            : name(name)
            , read([field](const runtime::XmlNode& element, Record& record) {
                readValue(element, record.*field);
            })
            , write([name, field](const Record& record) { return writeValue(name, record.*field); })
        {
        }
        template <class Item, class Holder>
        Row(const char* name, const char* item,
            std::vector<Item> Holder::*list) // an element for each of them
            : name(name)
            , read([item, list](const runtime::XmlNode& element, Record& record) {
                for (const auto& child : element.elements(QString(item)))
                    (record.*list).push_back(Item::read(*child));
            })
            , write([name, list](const Record& record) {
                auto element = runtime::XmlNode::element(name);
                for (const auto& item : record.*list)
                    element->append(item.getXml());
                return element;
            })
        {
        }

        QString name;
        Read read;
        Write write;
    };

    Fields(std::initializer_list<Row> rows)
        : _rows(rows)
    {
    }

    void read(const runtime::XmlNode& parent, Record& record) const
    {
        for (const auto& row : _rows) {
            if (const auto element = parent.child(row.name))
                row.read(*element, record);
        }
    }
    runtime::XmlNode::Ptr element(const QString& name, const Record& record) const
    {
        auto element = runtime::XmlNode::element(name);
        for (const auto& row : _rows) {
            if (const auto value = row.write(record))
                element->append(value);
        }
        return element;
    }

private:
    std::vector<Row> _rows;
};

} // namespace engine::editors
