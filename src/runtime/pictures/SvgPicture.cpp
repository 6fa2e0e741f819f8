/*
 * Turns the text of an SVG into a picture. read() parses it into a tree, removes scripts,
 * animations and links that lead elsewhere, and estimates the work of drawing the rest. Only then
 * is the tree written back to text for the renderer, which never gets the bytes as they came. The
 * estimate has to follow the cleaning, since it counts what is left.
 */
#include "runtime/pictures/SvgPicture.h"

#include "runtime/pictures/BitmapPicture.h"
#include "runtime/values/Xml.h"

#include <QBuffer>
#include <QHash>
#include <QImageReader>

namespace runtime {
namespace {

constexpr double MostUnits = 1'000'000; // of width or height

QStringView localName(QStringView name)
{
    // Without a prefix lastIndexOf() gives -1, and mid(0) keeps the whole name: "xlink:href" and
    // "href" both become "href".
    return name.mid(name.lastIndexOf(u':') + 1);
}

// Takes out of a drawing what it would fetch, run or move.
class Cleaner {
public:
    void clean(XmlNode& node)
    {
        // A copy, because attributes are removed from the node during the loop. The same goes for
        // the children below.
        const auto attributes = node.attributes();
        for (const auto& [name, value] : attributes) {
            if (localName(name) == u"href" && !value.startsWith(u'#') && !isPictureInside(value))
                node.removeAttribute(name);
        }
        const auto children = node.children();
        for (const auto& child : children) {
            const auto name = localName(child->name());
            if (name == u"script" || name == u"set" || name.startsWith(u"animate"))
                node.remove(child);
            else
                clean(*child);
        }
    }

private:
    // Only plain bitmaps: another drawing in there could name files again.
    bool isPictureInside(const QString& address)
    {
        const auto start = address.indexOf(u"base64,");
        if (!address.startsWith(u"data:") || start < 0)
            return false;
        auto bytes = QByteArray::fromBase64(QStringView(address).mid(start + 7).toLatin1());
        // The format is told from the bytes; the type named in the address isn't looked at.
        const auto* format = BitmapPicture::formatOf(bytes);
        if (!format)
            return false;
        QBuffer buffer(&bytes);
        const auto size = QImageReader(&buffer, format).size();
        // One budget serves all pictures inside a drawing. With 5 million pixels left, one of 3000
        // by 2000 brings it to -1 million: that one is refused, and so are those after it.
        _pixelsLeft -= qint64(size.width()) * size.height();
        return _pixelsLeft >= 0;
    }

    qint64 _pixelsLeft = BitmapPicture::MostPixels;
};

// What it takes to draw when every reference is followed: a few lines can ask for billions of elements.
class Effort {
public:
    explicit Effort(const XmlNode& root)
    {
        // All ids have to be known before counting, as a reference may point to an element further
        // down.
        collect(root);
        _isTooMuch = of(root, 1).elements > MostElements;
    }
    bool isTooMuch() const { return _isTooMuch; }

private:
    static constexpr qint64 MostElements = 1'000'000;
    static constexpr int DeepestLevel = 1024;
    struct Share {
        qint64 elements = 1;
        int levels = 1;
    };
    static constexpr Share TooMuch{ MostElements + 1, DeepestLevel };

    void collect(const XmlNode& node)
    {
        if (node.hasAttribute(u"id"))
            _named.insert(node.attribute(u"id"), &node);
        for (const auto& child : node.children())
            collect(*child);
    }

    Share of(const XmlNode& node, int level)
    {
        // An element is worked out once, but its share is added for each reference to it. If g1
        // holds two uses of a lone element g0, each use counts 1 + 1 and g1 counts 5; a g2 with
        // two uses of g1 counts 13, then 29, and the eighteenth passes a million.
        if (const auto known = _shares.constFind(&node); known != _shares.constEnd())
            return *known;
        // Holds until the real sum replaces it below: an element that reaches itself through its
        // children or references finds this entry and becomes too much.
        _shares[&node] = TooMuch; // what leads back to itself never ends
        Share sum;
        auto add = [&](const XmlNode& part) {
            // The limit on levels also keeps this recursion from exhausting the stack.
            const auto share = level < DeepestLevel ? of(part, level + 1) : TooMuch;
            sum.elements = std::min(sum.elements + share.elements, TooMuch.elements);
            sum.levels = std::max(sum.levels, share.levels + 1);
        };
        for (const auto& child : node.children())
            add(*child);
        for (const auto& [name, value] : node.attributes()) {
            const auto* named = localName(name) == u"href" ? _named.value(value.mid(1)) : nullptr;
            if (named)
                add(*named);
        }
        // A share found in _shares was worked out at another level, so the depth is checked again
        // on the sum.
        return _shares[&node] = sum.levels > DeepestLevel ? TooMuch : sum;
    }

    QHash<QString, const XmlNode*> _named;
    QHash<const XmlNode*, Share> _shares;
    bool _isTooMuch = false;
};

} // namespace

bool SvgPicture::isSvg(QByteArrayView bytes)
{
    constexpr qsizetype Prologue = 4096; // declarations and comments may come first
    const auto start = bytes.first(std::min(bytes.size(), Prologue)).toByteArray();
    // The byte order mark has to go first: trimmed() takes away white space only, and the text
    // must begin with '<'.
    const auto text = start.startsWith("\xef\xbb\xbf") ? start.mid(3).trimmed() : start.trimmed();
    return text.startsWith('<') && (text.contains("<svg") || text.contains(":svg"));
}

Picture::Ptr SvgPicture::read(const QByteArray& bytes, QString* error)
{
    const auto root = XmlNode::parse(bytes, error);
    if (!root)
        return nullptr;
    Cleaner().clean(*root);
    if (Effort(*root).isTooMuch()) {
        *error = "a drawing of too many elements";
        return nullptr;
    }
    auto picture = std::make_shared<SvgPicture>(root->write().toUtf8());
    const auto size = picture->size();
    // A renderer that couldn't load its text has no valid size, so that failure ends here too.
    if (size.isEmpty() || size.width() > MostUnits || size.height() > MostUnits) {
        *error = "a drawing without a useful size";
        return nullptr;
    }
    return picture;
}

SvgPicture::SvgPicture(const QByteArray& bytes)
    : _bytes(8 * bytes.size())
{
    _renderer.load(bytes);
    _size = _renderer.defaultSize();
}

void SvgPicture::draw(QPainter& painter) const
{
    const std::lock_guard lock(_oneAtATime);
    _renderer.render(&painter, QRectF({}, _size));
}

} // namespace runtime
