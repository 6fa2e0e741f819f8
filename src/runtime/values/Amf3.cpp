/*
 * Turns values into AMF3 bytes and back. Reader and Writer both go through a value recursively and
 * number texts, objects and traits in the order they come, so that a later one can be named by its
 * number. Both must count alike, or a reference would mean something else. Damaged input throws
 * inside Reader, and the free read() catches it and gives no value.
 */
#include "runtime/values/Amf3.h"

#include "runtime/values/Xml.h"

#include <QHash>
#include <QtEndian>

#include <cmath>
#include <cstring>

namespace runtime::amf3 {
namespace {

// The order is part of the format: each name stands for the byte that opens a value, from 0 for
// Undefined to 17 for Dictionary.
enum Marker : uchar {
    Undefined,
    Null,
    False,
    True,
    Integer,
    Double,
    String,
    XmlDocument,
    Date,
    Array,
    Object,
    Xml,
    ByteArray,
    VectorInt,
    VectorUint,
    VectorDouble,
    VectorObject,
    Dictionary,
};

// Bounds the recursion of Reader, as each level takes room on the stack.
constexpr int DeepestLevel = 256;
const QString DateClass = "Date";

struct Damaged { };

// Texts, objects and the traits of objects that came before are named by their number.
class Reader {
public:
    Reader(QByteArrayView bytes, qsizetype mostValues)
        : _bytes(bytes)
        , _valuesLeft(mostValues)
    {
    }
    qsizetype position() const { return _position; }

    Value read(int level = 0)
    {
        // With mostValues at 2 the third call throws. The items of number vectors don't pass here;
        // checkedCount and take bound them.
        if (level > DeepestLevel || _valuesLeft-- == 0)
            throw Damaged();
        switch (byte()) {
        case Undefined:
            return {};
        case Null:
            return nullptr;
        case False:
            return false;
        case True:
            return true;
        case Integer: {
            // Bit 28 is the sign: 0x1FFFFFFF has it set and gives 0x1FFFFFFF - 0x20000000 = -1.
            const auto number = int(packed());
            return number & 0x10000000 ? number - 0x20000000 : number; // 29 bits with a sign
        }
        case Double:
            return number();
        case String:
            return text();
        case XmlDocument:
        case Xml:
            return reference([this](quint32 size) { return Value(XmlNode::parse(take(size))); });
        case Date:
            // A date comes back as its bare number, not as the object that date() makes. Its head
            // holds no length, but still tells a new date from a reference.
            return reference([this](quint32) { return Value(number()); });
        case Array:
            return array(level);
        case Object:
            return object(level);
        case ByteArray:
            return reference([this](quint32 size) { return Value(take(size).toByteArray()); });
        case VectorInt:
            return vector(level, [this] { return Value(qFromBigEndian<qint32>(take(4).data())); });
        case VectorUint:
            return vector(level, [this] { return Value(qFromBigEndian<quint32>(take(4).data())); });
        case VectorDouble:
            return vector(level, [this] { return Value(number()); });
        case VectorObject:
            return vector(level, {});
        case Dictionary:
            return dictionary(level);
        default:
            throw Damaged();
        }
    }

private:
    struct Traits {
        QString className;
        QStringList names;
        bool isDynamic = false;
    };

    QByteArrayView take(qsizetype size)
    {
        // Compared with what is left, not added to the position, so that a huge size can't
        // overflow.
        if (size > _bytes.size() - _position)
            throw Damaged();
        _position += size;
        return _bytes.sliced(_position - size, size);
    }
    uchar byte() { return uchar(take(1)[0]); }
    double number() { return qFromBigEndian<double>(take(8).data()); }

    quint32 packed()
    {
        // Up to three bytes give 7 bits each, and their top bit says that more follow: 0x82 0x2C
        // is 2 << 7 | 44 = 300. A fourth byte gives all of its 8 bits, which makes 29.
        quint32 value = 0;
        for (int i = 0; i < 3; ++i) {
            const auto next = byte();
            value = value << 7 | (next & 0x7F);
            if (!(next & 0x80))
                return value;
        }
        return value << 8 | byte();
    }

    template <class T>
    static const T& known(const std::vector<T>& all, quint32 index)
    {
        if (index >= all.size())
            throw Damaged();
        return all[index];
    }

    QString text()
    {
        // The lowest bit tells a new text from a known one: 7 is a new text of 3 bytes, 6 is the
        // text numbered 3. Empty texts get no number, and writeText has to keep to that.
        const auto head = packed();
        if (!(head & 1))
            return known(_texts, head >> 1);
        const auto text = QString::fromUtf8(take(head >> 1));
        if (!text.isEmpty())
            _texts.push_back(text);
        return text;
    }

    // One of the values that are kept for later references, or a new one.
    template <class Make>
    Value reference(Make make)
    {
        const auto head = packed();
        if (!(head & 1))
            return known(_objects, head >> 1);
        const auto place = _objects.size();
        _objects.emplace_back();
        return _objects[place] = make(head >> 1);
    }
    // A list or an object. What it holds can't name it before it is whole: nobody could ever let go of
    // one that holds itself.
    template <class Fill>
    Value filled(Value value, Fill fill)
    {
        // The number is taken before the content is read, so an outer list counts lower than those
        // in it, just as Writer numbers them. It is kept as an index because fill may grow
        // _objects. Until fill is done an undefined value stands there, and that is what a
        // reference from inside gets.
        const auto place = _objects.size();
        _objects.emplace_back();
        fill(value);
        return _objects[place] = value;
    }
    quint32 checkedCount(quint32 count) const
    {
        if (count > _bytes.size() - _position) // each item takes a byte at least
            throw Damaged();
        return count;
    }

    Value array(int level)
    {
        const auto head = packed();
        if (!(head & 1))
            return known(_objects, head >> 1);
        const auto count = checkedCount(head >> 1);

        // Named entries come first, up to an empty name; if there are none, it is a list. Two
        // items after an entry "x" give an object with "x", "0" and "1".
        auto name = text();
        if (name.isEmpty()) {
            return filled(Value::list(), [&](Value& list) {
                for (quint32 i = 0; i < count; ++i)
                    list.append(read(level + 1));
            });
        }
        // An array with names is an object whose numbers are names too.
        return filled(Value::object(), [&](Value& object) {
            for (; !name.isEmpty(); name = text())
                object.set(name, read(level + 1));
            for (quint32 i = 0; i < count; ++i)
                object.set(QString::number(i), read(level + 1));
        });
    }

    Traits traits(quint32 head)
    {
        // Bit 0 was for object(). Bit 1 marks new traits, bit 3 says that entries with their own
        // names follow, and the count of fixed names starts at bit 4: 0b1011 is new, open to more
        // entries, and has no fixed names.
        if (!(head & 2))
            return known(_traits, head >> 2);
        if (head & 4)
            throw Damaged(); // it has written itself, in a form of its own

        Traits traits;
        traits.isDynamic = head & 8;
        const auto count = checkedCount(head >> 4);
        traits.className = text();
        for (quint32 i = 0; i < count; ++i)
            traits.names << text();
        _traits.push_back(traits);
        return traits;
    }

    Value object(int level)
    {
        const auto head = packed();
        if (!(head & 1))
            return known(_objects, head >> 1);

        // A copy, since objects inside may grow _traits. Values of the fixed names come first, in
        // the order of the names; a dynamic object then goes on with pairs up to an empty name.
        const auto traits = this->traits(head);
        return filled(Value::object(), [&](Value& object) {
            object.setClassName(traits.className);
            for (const auto& name : traits.names)
                object.set(name, read(level + 1));
            if (traits.isDynamic) {
                for (auto name = text(); !name.isEmpty(); name = text())
                    object.set(name, read(level + 1));
            }
        });
    }

    Value vector(int level, const std::function<Value()>& readItem)
    {
        const auto head = packed();
        if (!(head & 1))
            return known(_objects, head >> 1);
        const auto count = checkedCount(head >> 1);
        byte(); // whether its length is fixed
        // Number vectors hold bare numbers. Without readItem each item has a marker of its own and
        // goes through read().
        if (!readItem)
            text(); // the class of its items
        return filled(Value::list(), [&](Value& list) {
            for (quint32 i = 0; i < count; ++i)
                list.append(readItem ? readItem() : read(level + 1));
        });
    }

    Value dictionary(int level)
    {
        const auto head = packed();
        if (!(head & 1))
            return known(_objects, head >> 1);
        const auto count = checkedCount(head >> 1);
        byte(); // whether it holds its keys weakly
        return filled(Value::object(), [&](Value& object) {
            for (quint32 i = 0; i < count; ++i) {
                // Keys may be of other types, but the object needs texts. A statement of its own
                // makes sure that the key is read before its entry.
                const auto key = read(level + 1).toText();
                object.set(key, read(level + 1));
            }
        });
    }

    QByteArrayView _bytes;
    qsizetype _valuesLeft;
    qsizetype _position = 0;
    std::vector<QString> _texts;
    std::vector<Value> _objects;
    std::vector<Traits> _traits;
};

// Appends to bytes what Reader can read. The numbers count from the start of the bytes, so each
// separate run needs a new Writer.
class Writer {
public:
    QByteArray bytes;

    void write(const Value& value)
    {
        switch (value.type()) {
        case Value::Type::Null:
            return mark(Null);
        case Value::Type::Boolean:
            return mark(value.toBool() ? True : False);
        case Value::Type::Number:
            return writeNumber(value.toNumber());
        case Value::Type::Text:
            mark(String);
            return writeText(value.toText());
        case Value::Type::Bytes: {
            const auto content = value.toBytes();
            mark(ByteArray);
            // Bytes, XML and dates are written in full each time, yet Reader numbers them among
            // the objects, so they must be counted here.
            ++_objectCount;
            writePacked(quint32(content.size()) << 1 | 1);
            bytes += content;
            return;
        }
        case Value::Type::Xml: {
            const auto content = value.toXml()->write().toUtf8();
            mark(Xml);
            ++_objectCount;
            writePacked(quint32(content.size()) << 1 | 1);
            bytes += content;
            return;
        }
        case Value::Type::List:
            return writeList(value);
        case Value::Type::Object:
            // Of such an object only "time" is written, neither its class nor other entries.
            return value.className() == DateClass ? writeDate(value["time"].toNumber()) : writeObject(value);
        default:
            return mark(Undefined);
        }
    }

private:
    void mark(Marker marker) { bytes += char(marker); }

    void writePacked(quint32 value)
    {
        // Takes the shortest form that holds the value: 300 becomes 0x82 0x2C. In the longest one
        // the last byte carries 8 bits, hence the shifts by 22, 15 and 8 instead of 21, 14 and 7.
        if (value < 0x80) {
            bytes += char(value);
        } else if (value < 0x4000) {
            bytes += char(value >> 7 | 0x80);
            bytes += char(value & 0x7F);
        } else if (value < 0x200000) {
            bytes += char(value >> 14 | 0x80);
            bytes += char((value >> 7 & 0x7F) | 0x80);
            bytes += char(value & 0x7F);
        } else {
            bytes += char((value >> 22 & 0x7F) | 0x80);
            bytes += char((value >> 15 & 0x7F) | 0x80);
            bytes += char((value >> 8 & 0x7F) | 0x80);
            bytes += char(value & 0xFF);
        }
    }

    void writeNumber(double number)
    {
        // An Integer has 29 bits with a sign, from -0x10000000 to 0x0FFFFFFF; -1 is written as
        // 0x1FFFFFFF. Fractions, NaN and what lies beyond go as Double, and so does -0, whose sign
        // an Integer would lose.
        const bool isWhole = number >= -0x10000000 && number < 0x10000000 && number == std::floor(number);
        if (isWhole && !(number == 0 && std::signbit(number))) {
            mark(Integer);
            return writePacked(quint32(int(number)) & 0x1FFFFFFF);
        }
        mark(Double);
        writeRaw(number);
    }

    void writeDate(double milliseconds)
    {
        mark(Date);
        ++_objectCount;
        writePacked(1);
        writeRaw(milliseconds);
    }

    void writeRaw(double number)
    {
        char raw[8];
        qToBigEndian(number, raw);
        bytes.append(raw, sizeof raw);
    }

    void writeText(const QString& text)
    {
        // 1 means a new text of length 0. It isn't remembered, since Reader gives it no number.
        if (text.isEmpty())
            return writePacked(1);
        if (const auto known = _texts.constFind(text); known != _texts.cend())
            return writePacked(*known << 1);
        _texts.insert(text, quint32(_texts.size()));
        const auto utf8 = text.toUtf8();
        writePacked(quint32(utf8.size()) << 1 | 1);
        bytes += utf8;
    }

    // True when the same list or object has been written before; then its number stands for it.
    bool writeReference(const void* identity)
    {
        // Lists and objects are known by the address of their content, so equal ones in different
        // places are written separately. The number is given before the content is written, and
        // what is inside counts higher.
        if (const auto known = _objects.constFind(identity); known != _objects.cend()) {
            writePacked(*known << 1);
            return true;
        }
        _objects.insert(identity, _objectCount++);
        return false;
    }

    void writeList(const Value& list)
    {
        mark(Array);
        if (writeReference(&list.items()))
            return;
        writePacked(quint32(list.size()) << 1 | 1);
        writeText({}); // no names
        for (const auto& item : list.items())
            write(item);
    }

    void writeObject(const Value& object)
    {
        mark(Object);
        if (writeReference(&object.entries()))
            return;
        // Traits: nothing but the class; all entries follow with their names.
        const auto className = object.className();
        // Known traits leave bit 1 clear and put their number above it: the second class, number
        // 1, gives 0b101.
        if (const auto known = _traits.constFind(className); known != _traits.cend()) {
            writePacked(*known << 2 | 1);
        } else {
            _traits.insert(className, quint32(_traits.size()));
            writePacked(0b1011);
            writeText(className);
        }
        for (const auto& [key, entry] : object.entries()) {
            if (key.isEmpty())
                continue; // would end the object
            writeText(key);
            write(entry);
        }
        writeText({});
    }

    QHash<QString, quint32> _texts;
    QHash<QString, quint32> _traits;
    QHash<const void*, quint32> _objects;
    quint32 _objectCount = 0;
};

} // namespace

std::optional<Value> read(QByteArrayView bytes, qsizetype* used, qsizetype mostValues)
{
    Reader reader(bytes, mostValues);
    try {
        // Reads one value; used tells how many bytes it took, and stays untouched on failure. An
        // undefined value that was read is still a value, unlike the empty result for damaged
        // bytes.
        auto value = reader.read();
        if (used)
            *used = reader.position();
        return value;
    } catch (const Damaged&) {
        return {};
    }
}

QByteArray write(const Value& value)
{
    Writer writer;
    writer.write(value);
    return writer.bytes;
}

Value date(double milliseconds)
{
    // Writer finds the number under this name once the class tells it that this is a date.
    auto date = Value::object({ { "time", milliseconds } });
    date.setClassName(DateClass);
    return date;
}

} // namespace runtime::amf3
