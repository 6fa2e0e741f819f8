#include "runtime/values/Value.h"

#include "runtime/values/Numbers.h"

#include <QHash>

#include <cmath>
#include <limits>
#include <unordered_map>

namespace runtime {

struct Value::ListData {
    std::vector<Value> items;
};

// Few keys are searched straight. Many get an index of their places, made at the first search.
struct Value::ObjectData {
    std::vector<Entry> entries;
    QString className;

    Value* find(const QString& key)
    {
        const auto place = placeOf(key);
        return place < 0 ? nullptr : &entries[size_t(place)].second;
    }

    void set(const QString& key, Value value)
    {
        if (auto* old = find(key)) {
            *old = std::move(value);
            return;
        }
        if (!_places.isEmpty())
            _places.insert(key, qsizetype(entries.size()));
        entries.emplace_back(key, std::move(value));
    }

    bool remove(const QString& key)
    {
        const auto place = placeOf(key);
        if (place < 0)
            return false;
        const auto removed = std::move(entries[size_t(place)]); // dies last: it may hold the way to us
        entries.erase(entries.begin() + place);
        _places.remove(key);
        if (++_removals > mostRemovals)
            _places.clear();
        return true;
    }

private:
    static constexpr size_t fewKeys = 16;
    static constexpr qsizetype mostRemovals = 64;

    qsizetype placeOf(const QString& key)
    {
        if (entries.size() <= fewKeys)
            return searchDown(key, qsizetype(entries.size()) - 1, 0);
        if (_places.isEmpty())
            index();
        const auto noted = _places.constFind(key);
        if (noted == _places.cend())
            return -1;
        // Entries move up when one before them goes, their notes don't.
        const auto last = std::min(*noted, qsizetype(entries.size()) - 1);
        return searchDown(key, last, std::max<qsizetype>(0, *noted - _removals));
    }

    qsizetype searchDown(const QString& key, qsizetype from, qsizetype to) const
    {
        for (auto place = from; place >= to; --place) {
            if (entries[size_t(place)].first == key)
                return place;
        }
        return -1;
    }

    void index()
    {
        _removals = 0;
        _places.reserve(qsizetype(entries.size()));
        for (size_t place = 0; place < entries.size(); ++place)
            _places.insert(entries[place].first, qsizetype(place));
    }

    QHash<QString, qsizetype> _places; // empty: not made yet
    qsizetype _removals = 0; // since the index was made
};

namespace {

double numberOf(const QString& text)
{
    const QByteArray trimmed = text.trimmed().toUtf8();
    if (trimmed.isEmpty())
        return 0;
    if (trimmed.startsWith("0x") || trimmed.startsWith("0X")) {
        bool isHex = false;
        const auto number = trimmed.mid(2).toULongLong(&isHex, 16);
        return isHex ? double(number) : std::numeric_limits<double>::quiet_NaN();
    }
    if (trimmed == "Infinity" || trimmed == "-Infinity")
        return trimmed[0] == '-' ? -HUGE_VAL : HUGE_VAL;
    const std::string_view digits(trimmed.constData(), size_t(trimmed.size()));
    if (digits.starts_with("+-"))
        return std::numeric_limits<double>::quiet_NaN();
    return decimalNumber(digits.starts_with('+') ? digits.substr(1) : digits);
}

} // namespace

Value::Value(std::nullptr_t)
    : _data(nullptr)
{
}

Value::Value(const char* utf8)
    : _data(QString::fromUtf8(utf8))
{
}

Value::Value(QString text)
    : _data(std::move(text))
{
}

Value::Value(QByteArray bytes)
    : _data(std::move(bytes))
{
}

Value::Value(Function function)
    : _data(nullptr)
{
    if (function)
        _data = std::make_shared<Function>(std::move(function));
}

Value::Value(std::shared_ptr<Owner> instance)
    : _data(nullptr)
{
    if (instance)
        _data = std::move(instance);
}

Value::Value(std::shared_ptr<XmlNode> xml)
    : _data(nullptr)
{
    if (xml)
        _data = std::move(xml);
}

Value Value::list(std::vector<Value> items)
{
    Value value;
    value._data = std::make_shared<ListData>(ListData{ std::move(items) });
    return value;
}

Value Value::object(std::initializer_list<Entry> entries)
{
    Value value;
    auto data = std::make_shared<ObjectData>();
    data->entries.reserve(entries.size());
    for (const auto& [key, item] : entries)
        data->set(key, item);
    value._data = std::move(data);
    return value;
}

Value::Type Value::type() const
{
    return static_cast<Type>(_data.index()); // the kinds of data stand in the order of the types
}

bool Value::isTruthy() const
{
    switch (type()) {
    case Type::Undefined:
    case Type::Null:
        return false;
    case Type::Boolean:
        return std::get<bool>(_data);
    case Type::Number:
        return std::get<double>(_data) != 0 && !std::isnan(std::get<double>(_data));
    case Type::Text:
        return !std::get<QString>(_data).isEmpty();
    default:
        return true;
    }
}

double Value::toNumber() const
{
    switch (type()) {
    case Type::Null:
        return 0;
    case Type::Boolean:
        return std::get<bool>(_data) ? 1 : 0;
    case Type::Number:
        return std::get<double>(_data);
    case Type::Text:
        return numberOf(std::get<QString>(_data));
    default:
        return std::numeric_limits<double>::quiet_NaN();
    }
}

int Value::toInt(int fallback) const
{
    const double whole = std::trunc(toNumber());
    const bool fits = whole >= std::numeric_limits<int>::min() && whole <= std::numeric_limits<int>::max();
    return fits ? int(whole) : fallback;
}

QString Value::toText(const QString& fallback) const
{
    switch (type()) {
    case Type::Boolean:
        return std::get<bool>(_data) ? QStringLiteral("true") : QStringLiteral("false");
    case Type::Number:
        return numberText(std::get<double>(_data));
    case Type::Text:
        return std::get<QString>(_data);
    case Type::Bytes:
        return QString::fromUtf8(std::get<QByteArray>(_data));
    default:
        return fallback;
    }
}

QByteArray Value::toBytes() const
{
    if (const auto* bytes = std::get_if<QByteArray>(&_data))
        return *bytes;
    return isText() ? std::get<QString>(_data).toUtf8() : QByteArray();
}

std::shared_ptr<Owner> Value::instance() const
{
    const auto* instance = std::get_if<std::shared_ptr<Owner>>(&_data);
    return instance ? *instance : nullptr;
}

std::shared_ptr<XmlNode> Value::toXml() const
{
    const auto* xml = std::get_if<std::shared_ptr<XmlNode>>(&_data);
    return xml ? *xml : nullptr;
}

Value Value::operator[](const QString& key) const
{
    const auto* object = std::get_if<std::shared_ptr<ObjectData>>(&_data);
    const auto* value = object ? (*object)->find(key) : nullptr;
    return value ? *value : Value();
}

bool Value::has(const QString& key) const
{
    const auto* object = std::get_if<std::shared_ptr<ObjectData>>(&_data);
    return object && (*object)->find(key);
}

void Value::set(const QString& key, Value value)
{
    if (const auto* object = std::get_if<std::shared_ptr<ObjectData>>(&_data))
        (*object)->set(key, std::move(value));
}

bool Value::remove(const QString& key)
{
    const auto* object = std::get_if<std::shared_ptr<ObjectData>>(&_data);
    return object && (*object)->remove(key);
}

QStringList Value::keys() const
{
    QStringList keys;
    keys.reserve(qsizetype(entries().size()));
    for (const auto& [key, value] : entries())
        keys.append(key);
    return keys;
}

const std::vector<Value::Entry>& Value::entries() const&
{
    static const std::vector<Entry> none;
    const auto* object = std::get_if<std::shared_ptr<ObjectData>>(&_data);
    return object ? (*object)->entries : none;
}

QString Value::className() const
{
    const auto* object = std::get_if<std::shared_ptr<ObjectData>>(&_data);
    return object ? (*object)->className : QString();
}

void Value::setClassName(const QString& name)
{
    if (const auto* object = std::get_if<std::shared_ptr<ObjectData>>(&_data))
        (*object)->className = name;
}

qsizetype Value::size() const
{
    return qsizetype(isObject() ? entries().size() : items().size());
}

Value Value::at(qsizetype index) const
{
    return index >= 0 && index < qsizetype(items().size()) ? items()[size_t(index)] : Value();
}

void Value::setAt(qsizetype index, Value value)
{
    const auto* list = std::get_if<std::shared_ptr<ListData>>(&_data);
    if (!list || index < 0 || index > size())
        return;
    if (index == size())
        append(std::move(value));
    else
        (*list)->items[size_t(index)] = std::move(value);
}

void Value::append(Value value)
{
    if (const auto* list = std::get_if<std::shared_ptr<ListData>>(&_data))
        (*list)->items.push_back(std::move(value));
}

void Value::insert(qsizetype index, Value value)
{
    if (const auto* list = std::get_if<std::shared_ptr<ListData>>(&_data)) {
        auto& items = (*list)->items;
        items.insert(items.begin() + std::clamp<qsizetype>(index, 0, size()), std::move(value));
    }
}

void Value::removeAt(qsizetype index)
{
    const auto* list = std::get_if<std::shared_ptr<ListData>>(&_data);
    if (list && index >= 0 && index < size())
        (*list)->items.erase((*list)->items.begin() + index);
}

const std::vector<Value>& Value::items() const&
{
    static const std::vector<Value> none;
    const auto* list = std::get_if<std::shared_ptr<ListData>>(&_data);
    return list ? (*list)->items : none;
}

Value Value::call(const Arguments& arguments) const
{
    const auto* held = std::get_if<std::shared_ptr<Function>>(&_data);
    if (!held)
        return {};
    const auto function = *held; // the call may overwrite this value
    return (*function)(arguments);
}

bool Value::operator==(const Value& other) const
{
    return _data == other._data;
}

bool Value::isDeepEqual(const Value& other) const
{
    if (*this == other)
        return true;
    if (type() != other.type() || size() != other.size())
        return false;
    if (isList())
        return std::equal(items().begin(), items().end(), other.items().begin(),
            [](const Value& one, const Value& two) { return one.isDeepEqual(two); });
    if (isObject())
        return std::all_of(entries().begin(), entries().end(), [&other](const Entry& entry) {
            return other.has(entry.first) && entry.second.isDeepEqual(other[entry.first]);
        });
    return false;
}

bool Value::isSameId(const Value& other) const
{
    const auto id = toText();
    return !id.isEmpty() && id == other.toText();
}

Value Value::deepCopy() const
{
    // What is shared inside stays shared in the copy; this also ends at objects that hold themselves.
    std::unordered_map<const void*, Value> copies;
    const std::function<Value(const Value&)> copied = [&](const Value& original) -> Value {
        if (!original.isList() && !original.isObject())
            return original;
        const void* identity = original.isList() ? static_cast<const void*>(&original.items())
                                                 : static_cast<const void*>(&original.entries());
        if (const auto known = copies.find(identity); known != copies.end())
            return known->second;

        auto copy = original.isList() ? list() : object();
        copies.emplace(identity, copy);
        copy.setClassName(original.className());
        for (const auto& item : original.items())
            copy.append(copied(item));
        for (const auto& [key, value] : original.entries())
            copy.set(key, copied(value));
        return copy;
    };
    return copied(*this);
}

} // namespace runtime
