#pragma once

#include <QByteArray>
#include <QString>
#include <QStringList>

#include <concepts>
#include <functional>
#include <initializer_list>
#include <memory>
#include <optional>
#include <utility>
#include <variant>
#include <vector>

namespace runtime {

class Owner;
class XmlNode;

// One dynamic value: database rows, event data, parsed JSON.
//
// Lists and objects are shared: copying the handle gives the same list or object, and whoever
// changes it changes it for all. deepCopy() makes an independent one. Texts and bytes are plain values.
// Reading never fails: what isn't there, or isn't of that kind, reads as undefined.
class Value {
public:
    enum class Type { Undefined, Null, Boolean, Number, Text, Bytes, List, Object, Function, Instance, Xml };
    using Arguments = std::vector<Value>;
    using Function = std::function<Value(const Arguments&)>;
    using Entry = std::pair<QString, Value>;

    Value() = default;
    Value(std::nullptr_t);
    template <std::same_as<bool> B> // a template, so that no pointer turns into a flag
    Value(B flag)
        : _data(flag)
    {
    }
    template <class N>
    requires((std::integral<N> || std::floating_point<N>)&&!std::same_as<N, bool>) Value(N number)
        : _data(static_cast<double>(number))
    {
    }
    Value(const char* utf8);
    Value(QString text);
    Value(QByteArray bytes);
    Value(Function function);
    template <std::derived_from<Owner> T> // a view, or whatever else is counted
    Value(std::shared_ptr<T> instance)
        : Value(std::shared_ptr<Owner>(std::move(instance)))
    {
    }
    Value(std::shared_ptr<Owner> instance); // none: null
    Value(std::shared_ptr<XmlNode> xml); // none: null

    static Value list(std::vector<Value> items = {});
    static Value object(std::initializer_list<Entry> entries = {});

    Type type() const;
    bool isUndefined() const { return type() == Type::Undefined; }
    bool isNull() const { return type() == Type::Null; }
    bool isNothing() const { return isUndefined() || isNull(); }
    bool isNumber() const { return type() == Type::Number; }
    bool isText() const { return type() == Type::Text; }
    bool isList() const { return type() == Type::List; }
    bool isObject() const { return type() == Type::Object; }
    bool isFunction() const { return type() == Type::Function; }

    // False for undefined, null, false, 0, not-a-number and the empty text; true for all else.
    bool isTruthy() const;
    bool toBool() const { return isTruthy(); }
    // Texts are read as numbers; null is 0; what isn't a number is not-a-number.
    double toNumber() const;
    int toInt(int fallback = 0) const; // whole part; the fallback for not-a-number and out of range
    // Numbers and flags as text, bytes as UTF-8; the fallback for undefined, null and all else.
    QString toText(const QString& fallback = {}) const;
    QByteArray toBytes() const; // bytes as they are, a text in UTF-8
    std::shared_ptr<XmlNode> toXml() const;
    template <class T> // none when it isn't of that class
    std::shared_ptr<T> to() const
    {
        return std::dynamic_pointer_cast<T>(instance());
    }

    // Objects. Keys keep the order in which they came; a key set to null is there, a missing one isn't.
    Value operator[](const QString& key) const;
    Value operator[](const char* key) const { return (*this)[QString::fromUtf8(key)]; }
    bool has(const QString& key) const;
    void set(const QString& key, Value value); // nothing happens unless this is an object
    bool remove(const QString& key);
    QStringList keys() const;
    const std::vector<Entry>& entries() const&; // empty unless this is an object
    std::vector<Entry> entries() const&& { return entries(); } // a copy outlives a value that goes
    // The class that an object was written from, in formats that carry one.
    QString className() const;
    void setClassName(const QString& name);

    // Lists.
    qsizetype size() const; // of a list or an object; 0 for all else
    Value at(qsizetype index) const;
    void setAt(qsizetype index, Value value);
    void append(Value value);
    void insert(qsizetype index, Value value);
    void removeAt(qsizetype index);
    const std::vector<Value>& items() const&; // empty unless this is a list
    std::vector<Value> items() const&& { return items(); }

    // Calls a function; undefined when this is none.
    Value call(const Arguments& arguments = {}) const;

    // Lists, objects, functions, instances and XML are equal when they are the same one.
    bool operator==(const Value& other) const;
    bool isDeepEqual(const Value& other) const;
    bool isSameId(const Value& other) const; // 42 and "42" alike; what isn't there has no id
    Value deepCopy() const; // functions, instances and XML stay shared

private:
    std::shared_ptr<Owner> instance() const;

    struct ListData;
    struct ObjectData;

    std::variant<std::monostate, std::nullptr_t, bool, double, QString, QByteArray, std::shared_ptr<ListData>,
        std::shared_ptr<ObjectData>, std::shared_ptr<Function>, std::shared_ptr<Owner>,
        std::shared_ptr<XmlNode>>
        _data;
};

// The shortest text that reads back as the same number, without an exponent below 1e21:
// "100000", "0.1", "NaN", "Infinity".
QString numberText(double number);

} // namespace runtime
