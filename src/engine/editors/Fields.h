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
//     fields.write(node, *item);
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
    void write(const Record& record, runtime::XmlNode& parent) const
    {
        for (const auto& row : _rows) {
            if (const auto element = row.write(record))
                parent.append(element);
        }
    }

private:
    std::vector<Row> _rows;
};

// All records of one kind, in an element of their own: <links><link>…</link></links>.
template <class Record>
std::vector<Record> readAll(const runtime::XmlNode& document, QStringView list, QStringView item)
{
    std::vector<Record> records;
    if (const auto parent = document.child(list)) {
        for (const auto& element : parent->elements(item))
            records.push_back(Record::read(*element));
    }
    return records;
}

template <class Record>
void writeAll(const std::vector<Record>& records, runtime::XmlNode& document, const char* list)
{
    auto parent = document.append(runtime::XmlNode::element(list));
    for (const auto& record : records)
        parent->append(record.getXml());
}

} // namespace engine::editors
