#include "Target.h"

#include "books/PackageFiles.h"
#include "books/PackageIndex.h"
#include "runtime/values/Amf3.h"
#include "runtime/values/Deflate.h"
#include "runtime/values/Xml.h"

#include <QBuffer>

using namespace books;
using runtime::Value;

namespace fuzz {
namespace {

// Every kind of value, some of them twice: the second time stands for the first.
QByteArray values()
{
    const auto list = Value::list({ 1, -3.5, "é", true, nullptr, Value() });
    auto object = Value::object({ { "list", list }, { "again", list }, { "bytes", QByteArray("\0\1", 2) },
        { "date", runtime::amf3::date(1.7e12) }, { "xml", runtime::XmlNode::element("page") } });
    object.setClassName("Kova2Vo");
    return runtime::amf3::write(Value::list({ object, object, Value::object() }));
}

} // namespace

// An index as it ends a package, and what is packed in it: damage to packed bytes seldom comes further
// than to their unpacking.
std::vector<QByteArray> seeds()
{
    ZARNObjectArchive archive;
    archive.CODE = "GEO5";
    archive.DIRS = { {}, { "\\XML", "C:\\book\\XML" } };
    archive.FILES = { { "lim.xml", "xml", 100, 0, "63.25", "\\XML" }, { "a.mp3", "mp3", 4000000000, 100 } };
    const auto index = packageIndex::write(archive);
    const auto packed = runtime::amf3::read(index)->toBytes();
    return { index, *runtime::deflate::unpack(packed), values() };
}

void read(const QByteArray& bytes)
{
    if (const auto value = runtime::amf3::read(bytes))
        runtime::amf3::write(*value);

    const auto packed
        = bytes.startsWith('\x0C') ? bytes : runtime::amf3::write(runtime::deflate::pack(bytes));
    QBuffer package;
    package.setData(packed);
    package.open(QIODevice::ReadOnly);
    if (const auto archive = packageIndex::search(package, packed.size()))
        PackageFiles({}, archive->FILES).namesIn("XML/");
}

} // namespace fuzz
